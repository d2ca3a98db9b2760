#pragma once
// The states of an animated figure and the clips that they show; many animators share one.
//
//   class: AnimatorController
//   clips: [Idle.clip, Walk.clip]
//   graph: |
//     bool Moving
//     layer Base Layer
//     state Idle = Idle
//     ...                                 see AnimatorGraph.h
//   behaviours: [{state: Walk, behaviour: {class: SubStateMonitor, boolName: Walking}}]
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorGraph.h"

namespace engine {

class Animator;

// What an animator is doing in one of its layers.
struct AnimatorStateInfo {
  int nameHash = 0;  // of "Idle"; 0: there is none
  int pathHash = 0;  // of "Base Layer.Idle"
  int tagHash = 0;
  float normalizedTime = 0;  // in laps
  float length = 0;          // seconds of a lap
  bool loop = false;
  bool Is(int hash) const { return hash != 0 && (hash == nameHash || hash == pathHash); }
  bool IsName(std::string_view name) const;
  bool IsTag(std::string_view tag) const;
};

// Code that goes with a state. Each animator has its own copy. Called after all poses of the frame are
// written.
class StateBehaviour : public Asset {
 public:
  virtual void OnStateEnter(Animator&, const AnimatorStateInfo&, int /*layer*/) {}
  virtual void OnStateUpdate(Animator&, const AnimatorStateInfo&, int /*layer*/) {}
  virtual void OnStateExit(Animator&, const AnimatorStateInfo&, int /*layer*/) {}
};

class AnimatorController : public Asset {
 public:
  struct Behaviour {
    std::string state;
    Ref<StateBehaviour> behaviour;
    void Fields(FieldVisitor& f);
  };

  AnimatorController() = default;
  AnimatorController(std::string_view graph, std::vector<Ref<AnimationClip>> clips);
  void Fields(FieldVisitor& f) override;

  virtual const AnimatorGraph& Graph() const { return m_Graph; }
  virtual const std::vector<Behaviour>& Behaviours() const { return m_Behaviours; }
  virtual Ref<AnimationClip> FindClip(const std::string& name) const;  // none when it is unknown
  virtual std::vector<Ref<AnimationClip>> Clips() const { return m_Clips; }

 private:
  std::vector<Ref<AnimationClip>> m_Clips;
  AnimatorGraph m_Graph;
  std::vector<Behaviour> m_Behaviours;
};

// Another controller with other clips in place of some.
class AnimatorOverrideController : public AnimatorController {
 public:
  struct Override {
    std::string clip;  // the original's name
    Ref<AnimationClip> instead;
    void Fields(FieldVisitor& f);
  };

  AnimatorOverrideController() = default;
  AnimatorOverrideController(Ref<AnimatorController> original, std::vector<Override> overrides)
      : m_Original(std::move(original)), m_Overrides(std::move(overrides)) {}
  void Fields(FieldVisitor& f) override;

  const AnimatorGraph& Graph() const override { return m_Original->Graph(); }
  const std::vector<Behaviour>& Behaviours() const override { return m_Original->Behaviours(); }
  Ref<AnimationClip> FindClip(const std::string& name) const override;
  std::vector<Ref<AnimationClip>> Clips() const override;

 private:
  Ref<AnimatorController> m_Original;
  std::vector<Override> m_Overrides;
};

}  // namespace engine

#pragma once
// Shows the states of a controller and goes from one to the next as its parameters say.
//
//   static const int kPoke = Animator::Hash("Poke");
//   animator->SetTrigger(kPoke);
//   if (animator->Current().IsName("Idle")) animator->CrossFade("Wave", 0.2f);
//
// Every value that the controller's clips animate is written in each frame, at rest where the current ones
// don't animate it. While the component is switched off, the pose stays as it is.
#include <string_view>
#include <vector>

#include "engine/animation/AnimatorController.h"
#include "engine/animation/ClipPlayer.h"

namespace engine {

class Animator : public ClipPlayer {
 public:
  void Fields(FieldVisitor& f) override;
  void OnLoaded() override { Build(); }
  void OnDisable() override;

  const Ref<AnimatorController>& Controller() const { return m_Controller; }
  void SetController(Ref<AnimatorController> controller);  // starts over when it is another one
  float Speed() const { return m_Speed; }
  void SetSpeed(float speed) { m_Speed = speed; }
  void SetUnscaledTime(bool unscaled) { m_UnscaledTime = unscaled; }

  // The same for the whole run and on every machine; never 0.
  static int Hash(std::string_view name);

  // --- Parameters, by hash or by name. Those that the controller lacks read as 0; writing them is harmless.
  void SetFloat(int id, float value) { Write(id, value); }
  void SetInteger(int id, int value) { Write(id, static_cast<float>(value)); }
  void SetBool(int id, bool value) { Write(id, value); }
  void SetTrigger(int id) { Write(id, 1); }  // stays set until a transition uses it
  void ResetTrigger(int id) { Write(id, 0); }
  float GetFloat(int id) const { return Read(id); }
  int GetInteger(int id) const { return RoundToInt(Read(id)); }
  bool GetBool(int id) const { return Read(id) != 0; }
  void SetFloat(std::string_view name, float value) { SetFloat(Hash(name), value); }
  void SetInteger(std::string_view name, int value) { SetInteger(Hash(name), value); }
  void SetBool(std::string_view name, bool value) { SetBool(Hash(name), value); }
  void SetTrigger(std::string_view name) { SetTrigger(Hash(name)); }
  void ResetTrigger(std::string_view name) { ResetTrigger(Hash(name)); }
  float GetFloat(std::string_view name) const { return GetFloat(Hash(name)); }
  int GetInteger(std::string_view name) const { return GetInteger(Hash(name)); }
  bool GetBool(std::string_view name) const { return GetBool(Hash(name)); }

  // --- States: "Idle" or "Base Layer.Idle", by hash or by name
  bool HasState(int id, int layer = 0) const { return FindState(id, layer) >= 0; }
  bool HasState(std::string_view name, int layer = 0) const { return HasState(Hash(name), layer); }
  // False when there is no such state. Times count in laps; Play without one leaves a state that plays
  // already as it is.
  bool Play(int id, int layer = 0, float normalizedTime = -1);
  bool Play(std::string_view name, int layer = 0, float normalizedTime = -1) {
    return Play(Hash(name), layer, normalizedTime);
  }
  bool CrossFade(int id, float seconds, int layer = 0, float normalizedTime = 0);
  bool CrossFade(std::string_view name, float seconds, int layer = 0, float normalizedTime = 0) {
    return CrossFade(Hash(name), seconds, layer, normalizedTime);
  }
  // The duration is a share of the state that it leaves.
  bool CrossFadeNormalized(int id, float share, int layer = 0, float normalizedTime = 0);
  bool CrossFadeNormalized(std::string_view name, float share, int layer = 0, float normalizedTime = 0) {
    return CrossFadeNormalized(Hash(name), share, layer, normalizedTime);
  }
  AnimatorStateInfo Current(int layer = 0) const;  // during a transition, the one that is left
  AnimatorStateInfo Next(int layer = 0) const;     // only during a transition
  bool InTransition(int layer = 0) const;

  int LayerCount() const { return static_cast<int>(layers_.size()); }
  int LayerIndex(std::string_view name) const;  // -1: there is none
  void SetLayerWeight(int layer, float weight);

 protected:
  void Advance() override;

 private:
  struct Motion {
    Ref<AnimationClip> clip;
    float at;
    std::vector<PoseMixer::Slot> slots;
  };
  struct State {
    const AnimatorStateData* data;
    int nameHash, pathHash, tagHash;
    std::vector<Motion> motions;
    std::vector<Ref<StateBehaviour>> behaviours;
    ClipWrap wrap = ClipWrap::kOnce;
  };
  // The last one is where the layer is going; those before fade out under it.
  struct Playing {
    int state;
    double laps = 0;
    float fade = 1, fadeSeconds = 0;
    bool told = false;  // its behaviours know
  };
  struct Layer {
    const AnimatorLayer* data;
    float weight;
    std::vector<State> states;
    std::vector<Playing> playing;
  };
  struct Parameter {
    int id;
    AnimatorParameter::Kind kind;
    float value;
  };
  using Hook = void (StateBehaviour::*)(Animator&, const AnimatorStateInfo&, int);

  void SetTriggerByName(std::string name) { SetTrigger(name); }

  // What the controller says
  void Build();
  State MakeState(const AnimatorLayer& layer, const AnimatorStateData& data);
  void BindClips();
  void Restart();
  const Parameter* Find(int id) const;
  float Read(int id) const;
  void Write(int id, float value);
  int FindState(int id, int layer) const;

  // What goes on
  void Go(int layer, int state, float seconds, float laps);
  void Run(int layer, float seconds, std::vector<const ClipEvent*>& events);
  void Move(Layer& layer, Playing& playing, float seconds, std::vector<const ClipEvent*>& events);
  void TryTransitions(int layer, double before);
  bool Holds(const AnimatorTransition& transition, const State& state, double before, double laps) const;
  bool Holds(const AnimatorCondition& condition) const;
  bool UseTriggers(const AnimatorTransition& transition, bool use);  // whether it has any
  void Pose(const Layer& layer, float weight);
  void Tell(int layer, const Playing& playing, Hook hook);

  // Of a state at this moment
  std::vector<float> WeightsOf(const State& state) const;
  float LengthOf(const State& state) const;
  AnimatorStateInfo InfoOf(const Layer& layer, const Playing& playing) const;

  Ref<AnimatorController> m_Controller;
  float m_Speed = 1;
  bool m_UnscaledTime = false;
  Ref<AnimatorController> built_;  // what the lists below were made of
  bool bound_ = false;
  std::vector<Parameter> parameters_;
  std::vector<Layer> layers_;
};

}  // namespace engine

#pragma once
// Brings a soft figure to life: it breathes, blinks, looks, leans and jiggles, its ears and tail follow, and
// it plays what its moves say. It stands on the figure's own object:
//
//   base: bodies/Fox.template
//   LivingBody: {moves: FoxMoves.asset, first: Idle, manner: heavy lift 4}
//
//   fox->Play("Walk");
//   fox->LookAt(finger);
//   fox->Jiggle(1);             // poked
#include <optional>
#include <string>
#include <vector>

#include "engine/animation/Animation.h"
#include "engine/animation/AnimatorController.h"
#include "engine/scene/Component.h"
#include "toolkit/bodies/Body.h"
#include "toolkit/bodies/living/Blinks.h"
#include "toolkit/bodies/living/OverClips.h"
#include "toolkit/bodies/living/SoftLinks.h"
#include "toolkit/bodies/motion/Moves.h"
#include "toolkit/motion/Spring.h"

namespace Toolkit {

class LivingBody : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnLateFrame() override;

  // Clips, by the names of its moves. False when there is none.
  bool Play(const std::string& clip, float fadeSeconds = 0.25f);
  bool PlayThen(const std::string& clip, const std::string& next, float fadeSeconds = 0.25f);
  bool IsPlaying(const std::string& clip) const;
  float SpeedOf(const std::string& clip) const;  // at which standing feet don't slide, in the figure's units
  void SetMoves(engine::Ref<Moves> moves, const Manner& manner = {});

  // The head turns there, the eyes first. Without a place it looks ahead.
  void LookAt(std::optional<engine::Vector3> place) { lookAt_ = place; }
  void LookAt(engine::Ref<engine::SceneObject> object) { watched_ = std::move(object); }
  void Lean(float ahead, float aside) { leaning_ = {ahead, aside, 0}; }  // degrees
  void Jiggle(float strength);                                           // 1: a strong poke
  const Body* GetBody() const { return body_; }

 private:
  void PlayNamed(std::string clip) { Play(clip); }
  void AddClips();
  void FindBones();
  void Breathe();
  void TurnHead(float seconds);
  void MoveEyes(const engine::Vector3& degrees);
  engine::Vector3 WayToLook();  // degrees, from where the clips let it look
  const MadeClip* ClipNamed(const std::string& name) const;

  engine::Ref<Moves> m_Moves;
  engine::Ref<engine::AnimatorController> m_Controller;
  Manner m_Manner;
  std::string m_First;
  float m_Breath = 1, m_Softness = 1;
  bool m_Blinks = true;

  const Body* body_ = nullptr;
  engine::Ref<engine::SkinnedMeshRenderer> skin_;
  engine::Ref<engine::Animation> player_;
  std::vector<engine::Ref<engine::SceneObject>> bones_;
  ScaleOverClips chest_, trunk_;
  PlaceOverClips stand_;
  TurnOverClips hips_, head_;
  SoftLinks links_;
  Blinks blinks_;
  std::optional<engine::Vector3> lookAt_;
  engine::Ref<engine::SceneObject> watched_;
  engine::Vector3 leaning_;
  Spring3D look_, lean_;
  Spring jiggle_;
  int lookAside_ = -1, lookUp_ = -1;  // shapes of the eyes
  float time_ = 0;
};

}  // namespace Toolkit

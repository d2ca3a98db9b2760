#pragma once
// Plays a flip-book on the mesh renderer of its object, at any speed and also backwards.
#include "framework/pictures/flipbooks/onelayer/MeshAnimator.h"
#include "framework/pictures/flipbooks/onelayer/MeshSet.h"
#include "modules/Hushwick/animation/MeshAnimationAsset.h"

namespace Hushwick {

using MirelEngine::IMeshAnimatorDelegate;  // hears of each frame, of plays and stops
using MirelEngine::MeshAnimatorDelegate;
using MirelEngine::MeshSet;

class MeshAnimator : public MirelEngine::MeshAnimator {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;

  bool Reversed = false;
  float SpeedMultiplier = 1;
  void SetSpeedMultiplier(float speed) { SpeedMultiplier = speed; }

  // On one that plays they change direction and speed only.
  void Play() override { Play(1.0f); }
  void Play(float speed);
  void Play(int frame, float speed);
  void PlayReversed(float speed);
  void PlayReversed(int frame, float speed);
  void StartPlay();  // as it was set
  void Step(float seconds) override;

  // Endless and backwards, frames are counted from twice the length down to it.
  int ClampFrame(int frame) const override;
  static const engine::Ref<engine::Material>&
  DefaultMaterial();  // coloured by the normals, in the light of the room

  // By the path in the module, "MeshAnimations/Idle.asset".
  MirelEngine::MeshLoader::Operation Load(int priority = 0);

 private:
  bool IsAtEnd(int way) const override;
};

}  // namespace Hushwick

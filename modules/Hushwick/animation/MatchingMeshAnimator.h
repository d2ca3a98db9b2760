#pragma once
// Beside an actor's main animator: shows the light that falls on it, or its face, from flip-books of their
// own. The one that belongs to "oldman_Idle" is called "oldman_Idle_Light" or "oldman_Idle_Face".
#include <string>

#include "modules/Hushwick/animation/MeshAnimator.h"

namespace Hushwick {

class MatchingMeshAnimator : public engine::Component {
 public:
  using Animation = engine::Ref<MirelEngine::MeshAnimationAsset>;
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnEnable() override;

  engine::Ref<MeshAnimator> myMeshanimator;  // on the same object
  std::string animationNameEnd;              // "_Light" or "_Face"

  Animation LoadAnimation(const std::string& animationName) const;  // none when there is none
  // At rest on the first frame; none shows nothing.
  void SetMatchingAnimation(const Animation& animationToPlay);
  void SetMatchingAnimation(const std::string& animationName) {
    SetMatchingAnimation(LoadAnimation(animationName));
  }
  void PlayMatchingAnimation(const Animation& animationToPlay, bool loop, int frame, float speedMultiplier);
  void PlayMatchingAnimation(const std::string& animationName, bool loop, int frame, float speedMultiplier) {
    PlayMatchingAnimation(LoadAnimation(animationName), loop, frame, speedMultiplier);
  }
  void SetLoop(bool loop);
  void SetSpeedMultiplier(float speedMultiplier);
  void SetMaterialMultiplier(float mult);  // dims a light; faces stay as they are

 private:
  MeshAnimator& Animator();
  std::string animationFolder_;
  float intensity_ = 0;
};

}  // namespace Hushwick

#pragma once
// The whistle. In the cab a handle hangs from the roof: the further it is pulled, the louder and higher it
// blows. Others blow it for a while.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Tracklet/touch/TouchManager.h"

namespace engine {
class AudioSource;
class ParticleSystem;
}  // namespace engine

namespace Tracklet {

class HornHandleController final : public engine::Component, public TouchHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  float getHornPercentage() const { return hornPercentage_; }
  void honkHornForTime(float seconds);
  float startHorn();  // gives the seconds until it is fully open
  void updateHorn(float percentage);
  void hideHornSteam();

 private:
  void OnActiveCameraChanged(std::string type);
  void activateHorn();
  void Lid(float degrees, float delay);
  void LetGo();
  bool OnFingerDragBegin(int finger, Vector2 position, Vector2 start) override;
  bool OnFingerDragMove(int finger, Vector2 position, Vector2 delta) override;
  bool OnFingerDragEnd(int finger, Vector2 position) override;

  engine::Ref<engine::SceneObject> horn, steam, lid;
  engine::Ref<engine::ParticleSystem> steamParticles;
  engine::Ref<engine::AudioSource> hornSS;
  float minPitch_ = 1.08f, maxPitch_ = 1.276f, endDrag_ = -0.28f, hornPercentage_ = 0;
  int activeFingerIndex_ = -1;
  Vector2 touchBegan_;
  float hornStartY_ = 0;
};

// The horn that is seen from outside.
class ThirdPersonHornBlower final : public engine::Component, public TouchHandler {
 public:
  void OnCreate() override;

 private:
  void OnActiveCameraChanged(std::string type);
  bool OnTap(Vector2 position) override;
};

}  // namespace Tracklet

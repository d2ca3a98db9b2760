#pragma once
// Turns the view of the room into close-ups: a big scare, a greeting, a meal, a listening ghost. The music is
// silent meanwhile, and fingers do nothing.
#include <map>
#include <string>
#include <vector>

#include "modules/Hushwick/game/Container.h"

namespace engine {
class AudioSource;
class Camera;
class Renderer;
}  // namespace engine

namespace Hushwick {

class ZoomOnGaspoCamera : public Container {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnStart() override;

  void ZoomOnListen();
  void ZoomOnEat();
  void Reset();
  // What the next close-up looks like.
  void SetValues(float shakeDelay, float shakeDuration, float zoom, float cameraOffsetY, float zoomInTime,
                 float shakeIntensity, float darknessTime);
  static float GetCameraWidth();
  engine::Routine Flash();  // of the room's light

 private:
  // How a close-up looks; the next one without figures of its own keeps them.
  struct Shot {
    float zoom = 1, shakeDelay = 0, shakeDuration = 99, cameraOffsetY = 0, zoomInTime = 0.25f,
          shakeIntensity = 0, darknessTime = 0;
  };
  static const std::map<std::string, Shot>& Shots();  // of the big scares
  void OnBigGaspoZoom(std::string animation);
  void OnGreetZoom(engine::Ref<engine::SceneObject> spot, float seconds);
  void ResetDelayed(engine::Ref<engine::SceneObject> point, float seconds);
  void RemoveGreetListeners();
  void UpdateCamerasAndBounds();
  void KillMusic();
  void ZoomOnGhost();
  void Zoom(engine::Vector3 target, float size, bool shake);
  engine::Vector3 KeepInRoom(engine::Vector3 target, float size) const;
  bool GetVictimCenter(engine::Vector2& center) const;
  void ResetShake();
  void FadeEffect(float level, float seconds);
  void HideScenery(bool hide);

  engine::Routine FindCameras();
  engine::Routine FindMusic();
  engine::Routine LerpPosition(engine::Vector3 destination);
  engine::Routine LerpZoom(float endValue);
  engine::Routine LerpAudioVolume(float endValue);
  engine::Routine Shake(engine::Vector3 endPosition);
  engine::Routine ToggleHideObjects(bool hide);
  engine::Routine ResetLighting(float waitTime);
  engine::Routine ResetAfter(float seconds);

  Shot shot_;
  float greetZoom = 1.3f, greetZoomInTime_ = 0.25f, zoomOutTime_ = 0.5f;
  engine::Vector3 defaultPosition_{0, 0, -3};
  float defaultOrthographicSize_ = 2;
  float lerpTime_ = 0.25f;
  engine::Vector3 lerpPosition_{0, 0, -3}, originPosition_{0, 0, -3};
  engine::Quaternion originRotation_;
  std::vector<engine::Ref<engine::Camera>> cameras_;
  engine::Ref<engine::AudioSource> music_;
  float defaultVolume_ = 1;
  std::vector<engine::Ref<engine::Renderer>> hiddenScenery_;
};

}  // namespace Hushwick

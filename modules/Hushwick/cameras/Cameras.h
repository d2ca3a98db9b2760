#pragma once
// The house's cameras beside the main one.
#include "engine/core/Math.h"
#include "modules/Hushwick/game/Container.h"

namespace engine {
class Camera;
class Shader;
}  // namespace engine

namespace Hushwick {

class CRoom;

// Glides out to him who climbs down outside.
class AtticCameraContainer : public Container {
 public:
  static inline float moveToX = 6.5f, moveSpeed = 2;
  void OnEnable() override;

 private:
  void Pan(std::string victim);
  engine::Routine PanRight();
  void ResetPosition(float seconds);
  float defaultX_ = 0;
};

// Follows the main camera whenever a room brings another view.
class CameraContainer : public Container {
 public:
  void OnEnable() override { Listen(Events::ResizeCamera, this, &CameraContainer::Resize); }

 private:
  void Resize();
};

// A room's own; it stays until the next room's has come.
class RoomCameraContainer : public Container {
 public:
  void OnCreate() override { Owner().SetParent(nullptr); }
  void OnEnable() override { Listen(Events::PreSwitchRoom, this, &RoomCameraContainer::DestroyOldCam); }

 private:
  void DestroyOldCam(CRoom* room);
  static inline engine::Ref<engine::SceneObject> removeCam_;
};

// For the time before the first room.
class TempCameraContainer : public Container {
 public:
  void OnEnable() override { Listen(Events::PreSwitchRoom, this, &TempCameraContainer::Die); }

 private:
  void Die(CRoom* room);
};

// Draws the light of the room into a texture, from which all others take it.
class LightCamera : public Container {
 public:
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;
  static void EnableRender(bool enable);
  static void AffectBaseLighting(float level);
  // The next change of the room's level shows them.
  static void LightingEffect(float factor) { lightingEffect = factor; }
  static void SetLightColor(const engine::Color& color) { myColor_ = color; }
  static void ResetLightColor() { myColor_ = defaultColor_; }

 private:
  void BeforeDraw(engine::Camera* camera);
  static inline engine::Ref<engine::Camera> myCamera_;
  static inline engine::Color myColor_, defaultColor_;
  static inline float lightingEffect = 1;  // lightning, a scare
};

// Keeps an object at the same share of wider screens.
class CStretchPosition : public engine::Component {
 public:
  void OnCreate() override;
};

}  // namespace Hushwick

#pragma once
// How a room is seen: its light, and where the camera stands on an upright and on a wide screen. The light is
// that of all things in the room for as long as the view is enabled; of several, the last counts.
#include <vector>

#include "engine/render/Camera.h"
#include "toolkit/screen/ScreenFitted.h"

namespace Toolkit {

struct RoomLight {
  engine::Color ambient{0.78f, 0.76f, 0.81f}, key{0.28f, 0.28f, 0.23f}, fill{0.05f, 0.04f, 0.08f};
  engine::Vector3 keyWay{0.4f, -0.8f, 0.55f}, fillWay{-0.8f, 0.2f, 0.3f};
  struct Lamp {
    engine::Vector3 at;
    float reach = 1;
    engine::Color color;
    void Fields(engine::FieldVisitor& f) { f("at", at), f("reach", reach), f("color", color); }
  };
  std::vector<Lamp> lamps;                   // four at most
  engine::Color haze{0, 0, 0, 0};            // its alpha: how thick it is far away
  engine::Vector2 hazeDepth{0, 1};           // the z where it begins, and where it is thickest
  engine::Color sky{1, 1, 1}, dim{1, 1, 1};  // the tint of what shines by itself; of shades
  void Fields(engine::FieldVisitor& f);
  void Apply() const;
  static void Reset();
};

struct RoomCamera {
  engine::Vector3 position;
  engine::Vector3 rotation;
  float fieldOfView = 24;  // degrees up and down
  float halfHeight = 0;    // more: the camera has no perspective
  void Fields(engine::FieldVisitor& f);
};

class RoomView : public ScreenFitted {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  // Puts the camera (none: the main one) where it belongs on this screen.
  void Fit() override;
  RoomCamera CameraNow() const;  // between the two on screens between them

  engine::Ref<engine::Camera> cam;
  engine::Color background;
  RoomLight light;
  RoomCamera tall, wide;
};

}  // namespace Toolkit

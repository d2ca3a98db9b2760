#pragma once
// What the land shows to its developers: lines over the picture, each for some seconds. The developers' overlay
// has a switch for them, under "External"; while it is off, nothing is kept. Warnings and errors go into the log
// as everywhere.
#include "engine/render/Mesh.h"
#include "toolkit/registry/SingleBehaviour.h"

namespace engine {
class Material;
}

namespace Wildmere {

class HostDebug final : public Toolkit::SingleBehaviour<HostDebug> {
 public:
  using Vector3 = engine::Vector3;
  static bool IsShown() { return Instance().Alive(); }
  // Colours: 0 black, 1 blue, 2 none, 3 cyan, 4 grey, 5 green, 6 magenta, 7 red, 8 white, 9 yellow.
  static void DrawLine(const Vector3& from, const Vector3& to, float duration, int color);
  static void DrawRay(const Vector3& from, const Vector3& way, float duration, int color) {
    DrawLine(from, from + way, duration, color);
  }
  static void DrawBall(const Vector3& center, float radius, float duration, int color);
  static engine::Color ColorOf(int color);  // any other number is green

  void OnCreate() override;
  void OnLateFrame() override;

 private:
  struct Line {
    Vector3 from, to;
    float left = 0;  // seconds
    engine::Color color;
  };
  std::vector<Line> lines_;
  engine::Ref<engine::Mesh> mesh_;
  engine::Ref<engine::Material> material_;
};

}  // namespace Wildmere

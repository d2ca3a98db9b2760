#include "modules/Wildmere/debug/HostDebug.h"

#include "engine/core/Time.h"
#include "engine/render/Graphics.h"
#include "framework/debug/overlay/DevUI.h"

using namespace engine;

namespace Wildmere {

Color HostDebug::ColorOf(int color) {
  static constexpr Color kColors[] = {
      {0, 0, 0}, {0, 0, 1}, {0, 0, 0, 0}, {0, 1, 1}, {0.5f, 0.5f, 0.5f},
      {0, 1, 0}, {1, 0, 1}, {1, 0, 0},    {1, 1, 1}, {1, 0.92156863f, 0.015686275f}};
  return color < 0 || color >= static_cast<int>(std::size(kColors)) ? Color(0, 1, 0) : kColors[color];
}

void HostDebug::DrawLine(const Vector3& from, const Vector3& to, float duration, int color) {
  if (IsShown()) Instance()->lines_.push_back({from, to, duration, ColorOf(color)});
}

// A ring around each axis.
void HostDebug::DrawBall(const Vector3& center, float radius, float duration, int color) {
  constexpr int kSides = 24;
  const Vector3 axes[] = {{radius, 0, 0}, {0, radius, 0}, {0, 0, radius}};
  for (int axis = 0; axis < 3; ++axis)
    for (int side = 0; side < kSides; ++side) {
      const auto at = [&](int corner) {
        const float turn = 2 * kPi * static_cast<float>(corner) / kSides;
        return center + axes[axis] * std::cos(turn) + axes[(axis + 1) % 3] * std::sin(turn);
      };
      DrawLine(at(side), at(side + 1), duration, color);
    }
}

void HostDebug::OnCreate() {
  auto shown = MirelDebug::DevUI::AddDebugOnGUI(
      "Wildmere Lines", this, [] {}, {}, true, true);
  if (!shown) return;
  shown->OnEnabledDidChange = [self = Ref<HostDebug>(this)](MirelDebug::DebugOnGUIClient& changed) {
    if (self) self->SetEnabled(changed.IsEnabled());
  };
}

// Each is seen at least once.
void HostDebug::OnLateFrame() {
  if (!mesh_) {
    mesh_ = MakeAsset<Mesh>();
    mesh_->topology = Mesh::Topology::kLines;
    material_ = MakeAsset<Material>("Hidden/Internal-Colored");
  }
  mesh_->Clear();
  for (Line& line : lines_) {
    for (const Vector3& end : {line.from, line.to}) {
      mesh_->triangles[0].push_back(static_cast<uint32_t>(mesh_->positions.size()));
      mesh_->positions.push_back(end);
      mesh_->colors.push_back(line.color);
    }
    line.left -= Time::DeltaTime();
  }
  std::erase_if(lines_, [](const Line& line) { return line.left <= 0; });
  mesh_->Changed();
  if (mesh_->VertexCount() > 0) Graphics::DrawMesh(mesh_, Matrix4(), material_, 0);
}

}  // namespace Wildmere

#pragma once
// Draws the things of the jelly world: in their places, in the hand and in the inventory.
#include <optional>

#include "engine/render/Material.h"
#include "modules/Jiggum/objects/ObjectBrush.h"

namespace Jiggum {

class ObjectPainter {
 public:
  explicit ObjectPainter(engine::Mesh& mesh) : brush_(mesh) {}
  // `foot` is the middle of its lower edge.
  void Paint(JellyObject& object, engine::Vector2 foot, float scale = 1);
  // One that hasn't been in the world yet. A platform waits at home.
  void PaintNew(JellyObject& object, engine::Vector2 foot, float scale);
  // The way of a platform, and the platform. They lie before everything else.
  void PaintPlatform(JellyObject& object, engine::Vector2 foot, bool isCarried = false);

 private:
  void PaintBoard(engine::Vector2 at, float age);
  ObjectBrush brush_;
};

// All of a frame, in one mesh for each depth.
enum class ObjectLayer { Behind, Front, Moving, Gui };

class ObjectLayers {
 public:
  void Begin();
  ObjectPainter& Painter(ObjectLayer layer) { return *painters_[static_cast<size_t>(layer)]; }
  void Draw(const engine::Ref<engine::Material>& material);

 private:
  static constexpr size_t kLayers = 4;
  std::array<engine::Ref<engine::Mesh>, kLayers> meshes_;
  std::array<std::optional<ObjectPainter>, kLayers> painters_;
};

}  // namespace Jiggum

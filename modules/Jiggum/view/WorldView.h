#pragma once
// Draws the jellies of a realm in blocks, and lets them quiver and pop up.
#include <map>
#include <string>
#include <vector>

#include "engine/render/Renderer.h"
#include "modules/Jiggum/view/JellyPainter.h"
#include "modules/Jiggum/world/Realm.h"

namespace Jiggum {

class WorldView {
 public:
  void Begin(const engine::Ref<engine::SceneObject>& layerTemplate, engine::SceneObject& parent) {
    template_ = layerTemplate;
    parent_ = &parent;
  }
  engine::Ref<engine::MeshRenderer> NewLayer(const std::string& name,
                                             float z) const;  // something else to be painted, at that depth
  void Forget();                                              // another realm is to be seen

  Wobble wobble;
  void PopUp(Cell cell, Cell way = {});  // what has come there grows, along the way if there is one

  void Tick(float seconds);
  void PaintJellies(Realm& realm, const engine::Rect& view);
  static void PaintSoil(engine::Mesh& mesh, const engine::Rect& view);

 private:
  void PaintBlock(Realm& realm, Cell block);
  bool Moves(Cell block) const;
  engine::Ref<engine::SceneObject> template_;
  engine::SceneObject* parent_ = nullptr;
  std::map<Cell, engine::Ref<engine::MeshRenderer>> blocks_;
  struct Popup {
    float age = 0;
    engine::Vector2 way;
  };
  std::map<Cell, Popup> popups_;
};

}  // namespace Jiggum

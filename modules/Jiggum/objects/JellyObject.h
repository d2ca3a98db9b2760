#pragma once
// A thing that stands in the world.
#include "engine/content/ByteWriter.h"
#include "modules/Jiggum/objects/JObjectBlueprint.h"
#include "modules/Jiggum/objects/JObjectView.h"
#include "modules/Jiggum/objects/MovingPlatform.h"
#include "toolkit/saves/DataManager.h"

namespace Jiggum {

class JellyObject {
 public:
  explicit JellyObject(const JObjectBlueprint& blueprint, Cell gridPosition = {})
      : Blueprint(&blueprint), GridPosition(gridPosition) {}
  std::unique_ptr<JellyObject> Clone() const;  // what is saved of it
  const JObjectBlueprint* Blueprint;
  Cell GridPosition;  // its lower left cell
  bool ToggleOn = false;
  MovingPlatform Platform;  // of a moving object

  bool Is(JObjectType type) const { return Blueprint->Type == type; }
  engine::Rect GetGridBounds() const;
  engine::Rect ColliderBounds() const;  // what characters meet
  engine::Vector2 Center() const { return GetGridBounds().Center(); }
  engine::Vector2 Foot() const { return {GetGridBounds().Center().x, GetGridBounds().y}; }

  // What is seen of it. It is made when somebody asks for it, and begins anew after it was far away.
  JObjectView& View();
  bool HasView() const { return view_ != nullptr; }
  void UnloadView() { view_ = nullptr; }

  // None when the bytes tell of a kind that can't be had.
  static std::unique_ptr<JellyObject> Read(Toolkit::SavedData& saved);
  void Write(engine::ByteWriter& w) const;

  bool isDeleted = false;  // gone at the end of the frame

 private:
  std::unique_ptr<JObjectView> view_;
};

}  // namespace Jiggum

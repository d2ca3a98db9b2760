#pragma once
// A thing that stands in the world.
#include "modules/Jiggum/objects/JObjectBlueprint.h"
#include "modules/Jiggum/objects/JObjectView.h"
#include "modules/Jiggum/objects/MovingPlatform.h"
#include "toolkit/saves/Exchange.h"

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

  // As it is saved. The first two versions had their places as floats, and the first one no switch.
  struct Record {
    static constexpr int32_t kVersion = 4;
    int32_t version = kVersion;
    JObjectType type = JObjectType::None;
    Cell at;
    bool on = false;
    uint8_t timeslot = 0, movementGridPosition = MovingPlatform::DefaultMovementGridPosition;

    template <class File>
    void Exchange(File& f) {
      f(version);
      if (version < 1 || version > kVersion) throw engine::ContentError("a thing of an unknown version");
      f(type);
      if (version > 2)
        f(at);
      else
        Toolkit::ExchangeAs<float>(f, at.x), Toolkit::ExchangeAs<float>(f, at.y);
      if (version > 1) f(on);
      if (version > 3 && type == JObjectType::MovingObject) f(timeslot), f(movementGridPosition);
    }
  };
  Record Saved() const;
  static std::unique_ptr<JellyObject> From(const Record& saved);  // none of a kind that can't be had

  bool isDeleted = false;  // gone at the end of the frame

 private:
  std::unique_ptr<JObjectView> view_;
};

}  // namespace Jiggum

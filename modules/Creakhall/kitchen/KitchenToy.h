#pragma once
// What the drawers and the toy box give out. Blobs eat all of it, and become a little like it.
#include "modules/Creakhall/kitchen/KitchenThing.h"

namespace Creakhall {

enum class NodeShapeEnum { None, Sphere, Heavy, Light };
inline std::span<const engine::EnumName> EnumNames(NodeShapeEnum) {
  static constexpr engine::EnumName names[] = {{"None", 0}, {"Sphere", 1}, {"Heavy", 2}, {"Light", 3}};
  return names;
}
enum class ToyShapeEnum {
  Ukelele,
  Apple,
  Banana,
  Bone,
  Carrot,
  Watermelon,
  Cracker,
  Diamond,
  Feather,
  Shroom,
  SodaBottle,
  Star
};

class KitchenToy final : public KitchenThing {
 public:
  KitchenToy(KitchenFloor& floor, ToyShapeEnum toyShape);
  ToyShapeEnum Shape() const { return toyShape_; }
  NodeShapeEnum MakesOfBlob() const;
  float Radius() const override;
  const Color& GetColor() const override;

  // In somebody's belly it is not free to be given out again.
  void BeSwallowed() {
    Vanish();
    isSwallowed_ = true;
  }
  void ComeFree() { isSwallowed_ = false; }
  bool IsInStock() const { return !IsSeen() && !isSwallowed_; }
  float IdleTime() const { return idle_; }  // since somebody touched it

  void OnLift(int finger, bool tapped) override;
  void OnToyImpact() override { LiteFuse(); }
  void LiteFuse();  // crackers and bottles go off a second later

  void Tick(float seconds) override;
  void Paint(Pictures::FlatPainter& painter) const override;
  void PaintAt(Pictures::FlatPainter& painter, Vector2 at, float angle, float size) const;

 private:
  void OnImpact(Vector2 change) override;
  ToyShapeEnum toyShape_;
  float idle_ = 0, squash_ = 0, quiet_ = 0, fuse_ = 0, time_ = 0;
  bool isSwallowed_ = false;
};

}  // namespace Creakhall

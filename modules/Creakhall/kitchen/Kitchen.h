#pragma once
// The kitchen: a room full of blobs that are squeezed, thrown, fed, stuck together and sucked in.
#include <map>

#include "modules/Creakhall/house/Room.h"
#include "modules/Creakhall/kitchen/KitchenNodeMonsterManager.h"
#include "modules/Creakhall/kitchen/KitchenToyDispenser.h"
#include "modules/Creakhall/kitchen/KitchenVacuum.h"
#include "modules/Creakhall/kitchen/bigmonster/KitchenBigMonster.h"
#include "toolkit/pictures/PaintedToy.h"

namespace Creakhall {

class KitchenPlay : public Pictures::PaintedToy {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

 private:
  struct Grip {
    Touchable* thing;
    Vector2 from;
    float time = 0;
  };
  void OnTouch(const Toolkit::TouchList& touches);
  bool Press(int finger, Vector2 at);
  void Hold(const Toolkit::STTouch& touch, Vector2 at);
  Touchable* NearestTo(Vector2 point) const;
  void Step(float seconds);
  engine::Rect Seen() const;
  void ShowToyBox();
  void Shake();
  void Paint();
  void PaintShadow(Pictures::FlatPainter& painter, const KitchenThing& thing) const;

  engine::Ref<engine::MeshRenderer> m_Front;
  engine::Ref<KitchenBigMonster> m_BigMonster;
  engine::Ref<engine::SceneObject> m_ToyBox, m_ToyBoxLid;
  std::unique_ptr<KitchenFloor> floor_;
  std::unique_ptr<KitchenNodeMonsterManager> nodes_;
  std::unique_ptr<KitchenToyDispenser> toyDispenser_;
  std::vector<std::unique_ptr<KitchenVacuum>> vacuums_;
  std::map<int, Grip> grips_;
  float unspent_ = 0;  // seconds that no step has taken yet
  float shook_ = 0;
};

}  // namespace Creakhall

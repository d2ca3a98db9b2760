#pragma once
// The kitchen: a room full of blobs that are squeezed, thrown, fed, stuck together and sucked in.
#include <map>

#include "modules/Creakhall/house/Room.h"
#include "modules/Creakhall/kitchen/KitchenNodeMonsterManager.h"
#include "modules/Creakhall/kitchen/KitchenToyDispenser.h"
#include "modules/Creakhall/kitchen/KitchenVacuum.h"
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
  void FollowFingers(float seconds);
  void Press(int finger, Vector2 at);
  Touchable* NearestTo(Vector2 point) const;
  void Step(float seconds);
  engine::Rect Seen() const;
  void Paint();
  void PaintShadow(Pictures::FlatPainter& painter, const KitchenThing& thing) const;

  engine::Ref<engine::MeshRenderer> m_Back, m_Front;
  std::unique_ptr<KitchenFloor> floor_;
  std::unique_ptr<KitchenNodeMonsterManager> nodes_;
  std::unique_ptr<KitchenToyDispenser> toyDispenser_;
  std::vector<std::unique_ptr<KitchenDrawer>> drawers_;
  std::unique_ptr<KitchenBigMonster> bigMonster_;
  std::vector<std::unique_ptr<KitchenVacuum>> vacuums_;
  std::map<int, Grip> grips_;
  Vector2 finger_;     // where one was last
  float unspent_ = 0;  // seconds that no step has taken yet
};

}  // namespace Creakhall

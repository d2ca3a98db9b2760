#pragma once
// Leads to the other side of the world. It stays open behind whoever went through.
#include "modules/Jiggum/objects/JObjectView.h"

namespace Jiggum {

class DoorObject : public JObjectView {
 public:
  void Tick(float seconds) override;
  void OnTap() override { SwitchRealm(); }
  void SwitchRealm();
  bool IsOpening() const { return openingDoor_; }
  float Opened() const { return opened_; }  // 0 to 1

 private:
  bool openingDoor_ = false;
  float opened_ = 0;
};

}  // namespace Jiggum

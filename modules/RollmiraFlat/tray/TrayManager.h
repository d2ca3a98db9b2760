#pragma once
// The strip at the lower edge of the screen that carries food from station to station. It hangs on the
// camera. Its row of plates is wider than the screen; the condiments stand behind it.
#include "modules/RollmiraFlat/game/Tappable.h"
#include "modules/RollmiraFlat/stations/Station.h"
#include "modules/RollmiraFlat/tray/TrayPlate.h"
#include "modules/RollmiraFlat/tray/TrayTrashCan.h"

namespace RollmiraFlat {

class Condiment;

class TrayManager : public Touchable {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void Setup() override;
  void Tick() override;
  void LateTick() override;

  void Open() { SetOpen(true); }
  void Toggle() { SetOpen(!isOpen_); }
  bool IsOpen() const { return isOpen_; }
  bool IsOver(engine::Vector2 at) const;
  void ToggleTrayType();
  bool IsTrashModeActive() const { return trayTrashCan->trashMode; }
  void OnStationSelect(const Station& station);
  void HideForPhoto(bool hide) { hidden_ = hide; }
  float CameraOffset() const { return -1.35f * openAmount_; }  // the view gives way

  // --- Food that comes
  void DropFood(Food& food, engine::Vector2 at);  // where a finger let go of it
  void DropFoodOnOriginalPlate(Food& food);       // back
  void DropFoodInTrash(Food& food);
  void ThrowFood(Food& food);  // from a station
  void MoveFoodToTray();       // all that lies at the station
  bool HasFood() const;

  engine::Ref<Touchable> TakeTouch(engine::Vector2 at) override;
  void MoveTouch(engine::Vector2 from, engine::Vector2 to) override;
  void EndTouch(engine::Vector2 at) override;
  int TouchOrder() const override { return Order::kTray; }

 private:
  void SetOpen(bool open);
  TrayPlate& ClosestPlate(engine::Vector2 at) const;
  TrayPlate& PlateFor(const Food& food) const;
  void LayOut();
  void Scroll();
  engine::Ref<engine::SceneObject> plates, condiments, platePrefab, leftEnd, rightEnd;
  engine::Ref<TrayTrashCan> trayTrashCan;
  engine::Ref<Tappable> trayButton, throwIntoTrayButton;
  engine::Ref<engine::SceneObject> flap;  // shows which side is up
  std::vector<engine::Ref<TrayPlate>> plates_;
  engine::Ref<TrayPlate> shown_;  // scrolls into view
  std::vector<engine::Ref<Condiment>> condiments_;
  engine::Vector2 taken_;
  bool isOpen_ = false, showsCondiments_ = false, hidden_ = false, held_ = false;
  float openAmount_ = 0, turned_ = 0, scroll_ = 0, speed_ = 0;
};

}  // namespace RollmiraFlat

/*
 * Runs the tray at the bottom of the view, which holds either plates of food or condiments, and
 * decides where food put on it goes. Stations, buttons and touches change only a few wishes:
 * isOpen_, showsCondiments_, scroll_ and shown_. Tick eases the visible amounts towards them and
 * lays out the contents, and LateTick then places the whole tray to suit the camera. Food arrives
 * by DropFood, which heeds the finger's place, or by ThrowFood, which picks a plate itself.
 */
#include "modules/RollmiraFlat/tray/TrayManager.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "modules/RollmiraFlat/food/Condiment.h"
#include "modules/RollmiraFlat/game/CameraManager.h"
#include "modules/RollmiraFlat/stations/StationManager.h"

using namespace engine;

namespace RollmiraFlat {

static constexpr float kHeight = 2.25f, kOpenAt = -5, kClosedAt = -7.4f;
static constexpr int kPlates = 9;
static constexpr float kPlateWidth = 1.62f;

void TrayManager::Fields(FieldVisitor& f) {
  f("plates", plates), f("condiments", condiments), f("platePrefab", platePrefab), f("leftEnd", leftEnd),
      f("rightEnd", rightEnd), f("trayTrashCan", trayTrashCan), f("trayButton", trayButton),
      f("throwIntoTrayButton", throwIntoTrayButton), f("flap", flap);
  f.Operation("Toggle", this, &TrayManager::Toggle);
  f.Operation("ToggleTrayType", this, &TrayManager::ToggleTrayType);
  f.Operation("MoveFoodToTray", this, &TrayManager::MoveFoodToTray);
}

void TrayManager::Setup() {
  // Makes kPlates + 1 plates, so 10. The first is the temporal one, which PlateFor uses as its
  // last resort and which must stay at index 0.
  for (int i = 0; i <= kPlates; ++i) {
    plates_.push_back(Instantiate(platePrefab, &*plates)->Get<TrayPlate>());
    plates_.back()->isTemporal = i == 0;
  }
  condiments_ = condiments->GetAllBelow<Condiment>();
}

void TrayManager::SetOpen(bool open) {
  // Asking for the present state changes nothing and makes no sound; a real change also ends trash
  // mode.
  if (open == isOpen_) return;
  isOpen_ = open;
  trayTrashCan->trashMode = false;
  Game::Play(Sound::Tray, open ? 1 : 0.8f);
}

void TrayManager::ToggleTrayType() {
  showsCondiments_ = !showsCondiments_;
  Open();
  Game::Play(Sound::Tray, 1.3f);
}

void TrayManager::OnStationSelect(const Station& station) {
  // Cleared here too, because SetOpen leaves it alone when the tray is already in the wanted
  // state.
  trayTrashCan->trashMode = false;
  trayButton->Show(station.showTrayButton);
  bool cooks = station.setupType == StationSetupType::SubStation || station.type == StationType::Fridge;
  SetOpen(cooks || (station.type == StationType::PlatePresentation && HasFood()));
}

bool TrayManager::IsOver(Vector2 at) const {
  float height = Owner().InverseTransformPoint(at).y;
  // A closed tray can be caught a little above its edge, which makes it easier to pull up.
  return height < kHeight + (isOpen_ ? 0 : 0.7f);
}

// --- Food

bool TrayManager::HasFood() const {
  return std::any_of(plates_.begin(), plates_.end(), [](const auto& plate) { return !plate->IsEmpty(); });
}

TrayPlate& TrayManager::ClosestPlate(Vector2 at) const {
  auto far = [&](const Ref<TrayPlate>& plate) {
    // Only the sideways distance counts. The 100 makes a shrunken plate lose to any usable one: at
    // distance 1 it counts as 101, behind a full plate at distance 5.
    return std::abs(plate->Owner().Position().x - at.x) + (plate->Size() < 0.5f ? 100 : 0);
  };
  return **std::min_element(plates_.begin(), plates_.end(),
                            [&](const auto& a, const auto& b) { return far(a) < far(b); });
}

void TrayManager::DropFood(Food& food, Vector2 at) {
  Open();
  if (trayTrashCan->trashMode || trayTrashCan->IsAt(at)) return DropFoodInTrash(food);
  // Turns the plates to the front, so that the food does not vanish behind the condiments.
  showsCondiments_ = false;
  ClosestPlate(at).ReceiveFood(food, at);
}

void TrayManager::DropFoodInTrash(Food& food) { trayTrashCan->ReceiveFood(food, {}); }

void TrayManager::DropFoodOnOriginalPlate(Food& food) {
  // Food that did not come from a tray has no plate to return to and is sorted in like any other.
  if (!food.Place() || !food.Place()->IsTray()) return ThrowFood(food);
  Open();
  food.Place()->ReceiveFood(food, food.Owner().Position().XY());
}

// To its like, or on an empty plate. The first one is for what finds no other.
TrayPlate& TrayManager::PlateFor(const Food& food) const {
  constexpr size_t kFew = 4;
  TrayPlate* empty = nullptr;
  for (const Ref<TrayPlate>& plate : plates_) {
    std::vector<Ref<Food>> foods = plate->GetFoods();
    // Compares with the last food on the plate only. A plate with three pieces still takes a
    // fourth; one with four is passed over.
    if (!foods.empty() && foods.size() < kFew && foods.back()->Blueprint() == food.Blueprint()) return *plate;
    // Remembers the first empty plate but keeps looking, since a later plate may hold the same
    // food.
    if (foods.empty() && !empty && !plate->isTemporal) empty = &*plate;
  }
  return empty ? *empty : *plates_[0];
}

void TrayManager::ThrowFood(Food& food) {
  Open();
  showsCondiments_ = false;
  TrayPlate& plate = PlateFor(food);
  plate.ReceiveFood(food, food.Owner().Position().XY());
  // Makes Scroll bring the plate into view; the next touch on the tray clears it.
  shown_ = &plate;
}

void TrayManager::MoveFoodToTray() {
  for (const Ref<Food>& food : Food::Below(Game::Instance()->stationManager->Selected()->Owner()))
    IsTrashModeActive() ? DropFoodInTrash(*food) : ThrowFood(*food);
}

// --- A finger

Ref<Touchable> TrayManager::TakeTouch(Vector2 at) {
  if (!IsOver(at) || !trayButton->Owner().IsActive()) return nullptr;
  taken_ = at - Owner().Position().XY();
  held_ = true;
  // Otherwise the tray would go on scrolling to that plate once the finger lets go.
  shown_ = nullptr;
  return this;
}

void TrayManager::MoveTouch(Vector2 from, Vector2 to) {
  if (showsCondiments_) return;
  scroll_ += to.x - from.x;
  // Blends the finger's speed over several moves, so that one uneven frame does not decide how far
  // the tray coasts.
  speed_ = Lerp(speed_, (to.x - from.x) / Time::DeltaTime(), 0.4f);
}

void TrayManager::EndTouch(Vector2 at) {
  held_ = false;
  float up = at.y - Owner().Position().y - taken_.y;
  // Opens or closes only for a pull that is longer than 0.8 and steeper than it is wide, so
  // scrolling the plates does not shut the tray.
  if (std::abs(up) > 0.8f && std::abs(up) > std::abs(at.x - Owner().Position().x - taken_.x)) SetOpen(up > 0);
}

// --- Every frame

void TrayManager::Scroll() {
  float half = Game::Instance()->cameraManager->HalfWidth(), length = 0;
  for (const Ref<TrayPlate>& plate : plates_) length += plate->Size() * kPlateWidth;
  if (!held_) {
    scroll_ += speed_ * Time::DeltaTime();
    speed_ = Lerp(speed_, 0, Share(4));
    // scroll_ runs from least up to 0. With half at 5 and ten full plates, 16.2 long, least is 10
    // - 4.1 - 16.2 = -10.3; three plates fit, and least is 0.
    float least = std::min(0.f, 2 * half - 4.1f - length);
    if (shown_) scroll_ -= std::max(0.f, shown_->Owner().LocalPosition().x - half + 2.8f) * Share(6);
    // Eases back into the range instead of stopping hard, so the row may overshoot and return.
    scroll_ = Lerp(scroll_, Clamp(scroll_, least, 0.f), Share(10));
  }
  float x = -half + 2.12f + scroll_;
  for (const Ref<TrayPlate>& plate : plates_) {
    // Plates stand edge to edge by their current size, so the row closes up smoothly while one
    // grows or shrinks.
    plate->PlaceAt(x + plate->Size() * kPlateWidth / 2);
    x += plate->Size() * kPlateWidth;
  }
}

void TrayManager::LayOut() {
  float half = Game::Instance()->cameraManager->HalfWidth(), from = -half + 2.35f, to = half - 2.1f;
  leftEnd->SetLocalPosition({-half, 0});
  rightEnd->SetLocalPosition({half, 0});
  for (size_t i = 0; i < condiments_.size(); ++i)
    condiments_[i]->SetHome(
        {Lerp(from, to, static_cast<float>(i) / static_cast<float>(condiments_.size() - 1)), 1});
  turned_ = Lerp(turned_, showsCondiments_ ? 1 : 0, Share(10));
  // Plates and condiments trade places through the same turned_: at 0.5 the plates are at -0.55,
  // the condiments at -1.5 and the flap is at 90 degrees.
  plates->SetLocalPosition({0, 0.95f - 3 * turned_});
  condiments->SetLocalPosition({0, -3 * (1 - turned_)});
  flap->SetLocalEulerAngles({0, 0, 180 * turned_});
}

void TrayManager::Tick() {
  openAmount_ = Lerp(openAmount_, isOpen_ ? 1 : 0, Share(10));
  LayOut();
  Scroll();
  Ref<StationManager> stations = Game::Instance()->stationManager;
  const Station& station = *stations->Selected();
  throwIntoTrayButton->Show(isOpen_ && station.foodCanBeSpawned && !stations->IsTransitioning() &&
                            !Food::Below(station.Owner()).empty());
  throwIntoTrayButton->Get<SpriteRenderer>()->SetColor(IsTrashModeActive() ? Color(1, 0.5f, 0.45f)
                                                                           : Color::White());
}

void TrayManager::LateTick() {
  float halfHeight = Game::Instance()->cameraManager->HalfHeight();
  // Undoes the camera's zoom: when the view shrinks to half of halfHeight, the tray is drawn at
  // half size and half the offset, and so looks unchanged.
  float size = Camera::Main()->orthographicSize / halfHeight;
  float y =
      hidden_ ? -20 : Lerp(kClosedAt, kOpenAt, openAmount_) + CameraManager::kUsualHalfHeight - halfHeight;
  Owner().SetLocalScale(size);
  Owner().SetLocalPosition({0, y * size, 10});
}

}  // namespace RollmiraFlat

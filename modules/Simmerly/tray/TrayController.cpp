/*
 * Keeps food at hand on a sliding tray, on five lasting plates and on temporary spots that come
 * and go with their food. A food is either a FoodGameObject in the tool or a TrayFood here; each
 * crossing destroys one and creates the other around the same FoodInstance, handing over place,
 * angle and size. TrayFood handles the finger that lifts it, while TrayController watches for
 * opening, closing, hovering food and scrolling. Each frame then eases shelf, spots and foods
 * towards the places that these set.
 */
#include "modules/Simmerly/tray/TrayController.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/gui/GUIController.h"
#include "modules/Simmerly/kitchen/FridgeController.h"
#include "modules/Simmerly/kitchen/ShelfController.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/sounds/AudioHubs.h"
#include "modules/Simmerly/tray/TrayItem.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr int kFoodOrder = 570, kHeldOrder = 660;
static constexpr size_t kPlateCount = 5, kPlateCapacity = 15;

// --- Food on a plate

Ref<TrayFood> TrayFood::Create(const Ref<FoodInstance>& food, TraySpot& spot, float degrees) {
  Ref<TrayFood> lying = SceneObject::Create("TrayFood", &spot.Owner())->Add<TrayFood>();
  lying->Instance = food;
  lying->Spot = &spot;
  lying->view_ = FoodView::Create(food, &lying->Owner());
  lying->view_->SetOrder(kHeldOrder);
  lying->trayShadow_ = TrayShadow::Create(lying->Owner(), food);
  lying->Owner().SetLocalEulerAngles({0, 0, degrees});
  return lying;
}

// Changes parents and Spot but not the food lists of the two spots, which TraySpot::AddFood keeps
// around this call. The shadow hangs from the spot and not from the food, so it has to be moved by
// itself.
void TrayFood::MoveTo(TraySpot& spot) {
  Spot = &spot;
  Owner().SetParent(&spot.Owner());
  trayShadow_->Owner().SetParent(&spot.Owner());
}

void TrayFood::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &TrayFood::OnTouch}, TouchPriority::TRAY_ITEMS);
}

void TrayFood::StartAt(Vector2 place, float scale) {
  scale_ = scale;
  Owner().SetLocalScale(scale);
  Owner().SetPosition(place);
}

// A currentLerpTime_ of 0 or more means that the food is flying, and -1 that it isn't. Call this
// after StartAt, because the flight begins at the position the food has now.
void TrayFood::SetArbsorbing() {
  absorbStartPosition_ = Owner().Position().XY();
  currentLerpTime_ = 0;
}

// Let go beside all plates it goes back to its own.
void TrayFood::OnTouch(const TouchList& touches) {
  Ref<TrayController> tray = TrayController::Instance();
  if (tray->IsClosed || !Spot->TakesTouches() || Spot->GetTrayFoods().back() != this) return grip_.Release();
  // Read before Update, which may change it: both the sound of lifting and the drop on a plate
  // depend on what the grip was before this call.
  bool wasLifted = grip_.Lifted();
  Vector2 middle = Owner().TransformPoint(Instance->RootAABB().Center()).XY();
  if (grip_.Update(touches, middle, {0.9f, 0.9f})) {
    if (grip_.WasTapped() && tray->IsOver(grip_.Finger())) return Leave(nullptr);
    // Any plate under the finger will do for the first question, even a full one. The food then
    // goes to the nearest plate that accepts it, which may be another one.
    TraySpot* plate = tray->IsOverPlate(grip_.Finger())
                          ? tray->FindClosestAvailablePlateForFood(*Instance, grip_.Finger())
                          : nullptr;
    if (wasLifted && plate) plate->AddFood(*this);
    grip_.Release();
  }
  if (grip_.Lifted() && !wasLifted) Play(&GameAudioHub::PickupFoodFromTrayPlate);
  // Once the finger is above the tray's edge the food becomes scene food, and the touch is passed
  // along so that it stays in hand.
  if (grip_.Lifted() && !tray->IsOver(grip_.Finger())) Leave(grip_.Touch());
}

void TrayFood::Leave(STTouch* touch) {
  if (!touch) Play(&GameAudioHub::PickupFoodFromTrayPlate);  // a finger has been heard lifting it
  Spot->DetachFood(*this);
  Ref<FoodController> foods = FoodController::Instance();
  foods->Forget(Instance);
  Rect view = GameCamera::Instance()->View();
  // A dragged food appears at the finger, a tapped one straight above its spot at half the height
  // of the view. It grows from its size on the tray, so the change doesn't show as a jump.
  foods
      ->CreateFood(Instance, touch, touch ? grip_.Finger() : Vector2(Owner().Position().x, view.Center().y),
                   Owner().EulerAngles().z)
      ->GrowFrom(scale_);
  Destroy(&Owner());
}

void TrayFood::OnFrame() {
  constexpr float kFits = 1.65f, kClimb = 12;
  float dt = Time::DeltaTime();
  const TrayController& tray = *TrayController::Instance();
  Rect whole = Instance->RootAABB();
  bool isLifted = grip_.Lifted(), isFlying = currentLerpTime_ >= 0;
  // Lying food is shrunk to fit 1.65 both ways but never enlarged: one of 3.3 by 2 gets min(1,
  // 0.5, 0.825) = 0.5.
  scale_ = Lerp(scale_, isLifted ? 1 : std::min({1.f, kFits / whole.width, kFits / whole.height}),
                Clamp01(10 * dt));
  Owner().SetLocalScale(scale_);
  // The offset from the pivot to the food's middle, at the size just set. Taking it off the target
  // puts the middle on the spot or finger, whatever the food's pivot and angle.
  Vector2 middle = Owner().TransformVector(whole.Center()).XY(),
          target = (isLifted ? grip_.Finger() + Vector2(0, FoodController::Instance()->liftOffset)
                             : Spot->Owner().Position().XY()) -
                   middle;
  if (isFlying && !isLifted) {
    currentLerpTime_ = std::min(currentLerpTime_ + dt, tray.LerpTime);
    // The curve is read from 0 to 2 over LerpTime and its clamped value squared, so a value of 0.5
    // is a quarter of the way. The start point itself keeps climbing meanwhile, which bends the
    // path upwards before the spot draws the food down.
    float there = Clamp01(tray.FoodAbsorbCurve(2 * currentLerpTime_ / tray.LerpTime));
    absorbStartPosition_.y += kClimb * dt;
    Owner().SetPosition(Lerp(absorbStartPosition_, target, there * there));
    if (currentLerpTime_ >= tray.LerpTime) currentLerpTime_ = -1;
  } else {
    // Lifting a food in flight ends the flight for good; let go, it slides home by this branch.
    currentLerpTime_ = -1;
    Owner().SetPosition(Lerp(Owner().Position(), Vector3(target), Clamp01((isLifted ? 22 : 10) * dt)));
  }
  bool isAbove = isLifted || isFlying;
  view_->SetOrder(isAbove ? kHeldOrder : order_);
  trayShadow_->SetOrder(isAbove ? kHeldOrder : order_);
  // In a resting pile the lowest food alone casts a shadow; one that is moving has its own.
  trayShadow_->SetTargetAlpha(Spot->GetTrayFoods()[0] == this || !IsLayingStill() ? 1 : 0);
}

// --- A plate

void TraySpot::OnStart() { startTime_ = Time::Now(); }

// For the first TouchDelay after the spot appears, its food can't be taken.
bool TraySpot::TakesTouches() const { return Time::Now() - startTime_ > TouchDelay; }

bool TraySpot::Hits(Vector2 at) const {
  Vector2 away = at - Owner().Position().XY();
  return std::abs(away.x) < TrayController::PLATE_WIDTH / 2 && std::abs(away.y) < 1.2f;
}

void TraySpot::OnFrame() {
  bool isLeaving = IsTemporary && foods_.empty();
  scale_ = Lerp(scale_, isLeaving ? 0 : 1, Clamp01(10 * Time::DeltaTime()));
  plate->SetLocalScale(scale_);
  // Removal destroys this spot's own object, so it stays the last step.
  if (isLeaving && scale_ < 0.1f) TrayController::Instance()->Remove(*this);
}

// What came last lies on top.
void TraySpot::Arrange() {
  for (size_t i = 0; i < foods_.size(); ++i)
    foods_[i]->SetOrder(kFoodOrder + static_cast<int>(i) * (FoodView::kOrders / 2));
}

Ref<TrayFood> TraySpot::AddFood(const Ref<FoodInstance>& food, float degrees) {
  foods_.push_back(TrayFood::Create(food, *this, degrees));
  Arrange();
  return foods_.back();
}

void TraySpot::AddFood(TrayFood& food) {
  // Dropping a food on the plate it came from changes nothing. Otherwise it would be taken off and
  // put back on top, with the sound of a new arrival.
  if (food.Spot == this) return;
  // Has to come before MoveTo, which overwrites the Spot that this goes through.
  food.Spot->DetachFood(food);
  food.MoveTo(*this);
  foods_.push_back(&food);
  Arrange();
  FoodController::Instance()->Forget(food.Instance);
  Play(&GameAudioHub::AddFoodToTrayPlate);
}

// Takes the food off the list and no more; the caller gives it a new spot or destroys it.
void TraySpot::DetachFood(TrayFood& food) { std::erase(foods_, Ref<TrayFood>(&food)); }

// A whole food has a plate of its own; pieces of one kind share one.
bool TraySpot::Accepts(const FoodInstance& food) const {
  // With no food on the plate all_of is true, so an empty plate takes anything. With 14 matching
  // slices a 15th is accepted, and after that the plate is full.
  return std::all_of(foods_.begin(), foods_.end(), [&](const Ref<TrayFood>& other) {
    return other->Instance->OriginBlueprint->Type == food.OriginBlueprint->Type && other->Instance->Sliced &&
           food.Sliced && foods_.size() < kPlateCapacity;
  });
}

bool TraySpot::Has(int originInstanceID) const {
  return std::any_of(foods_.begin(), foods_.end(), [&](const Ref<TrayFood>& food) {
    return food->Instance->OriginInstanceID == originInstanceID;
  });
}

// --- The tray

void TrayController::Fields(FieldVisitor& f) {
  f("TrayShelf", TrayShelf), f("TrayStuffHolder", TrayStuffHolder), f("PlatePrefab", PlatePrefab),
      f("TempSpotPrefab", TempSpotPrefab), f("CondimentWidth", CondimentWidth),
      f("OpenTrayDelay", OpenTrayDelay), f("height", height), f("FoodAbsorbCurve", FoodAbsorbCurve),
      f("LerpTime", LerpTime), f("RubberCurve", RubberCurve), f("InitialRotationRange", InitialRotationRange);
}

void TrayController::OnStart() {
  RoradeVoriz::Instance()->AddTouchDelegate({this, &TrayController::OnTouch}, TouchPriority::TRAY);
  ToolLoader::Instance()->OnToolLoaded.Add(this, &TrayController::OnToolLoaded);
  for (size_t i = 0; i < kPlateCount; ++i) AddSpot(false);
}

TraySpot& TrayController::AddSpot(bool temporary) {
  Ref<TraySpot> spot =
      Instantiate(temporary ? TempSpotPrefab : PlatePrefab, TrayStuffHolder.Get())->Get<TraySpot>();
  // Temporary spots go in at the front and push the plates to the right. A new spot starts at the
  // left end, and Arrange slides it to its place.
  spots_.insert(temporary ? spots_.begin() : spots_.end(), spot);
  spot->Owner().SetLocalPosition({CondimentWidth, -1.35f});
  return *spot;
}

void TrayController::Open() {
  if (!IsClosed) return;
  IsClosed = false;
  Play(&GameAudioHub::TrayOpen);
  if (Ref<TrayButton> button = World::FindFirst<TrayButton>()) button->Hide();
  OnTrayOpen();
}

void TrayController::Close() {
  // Opening the fridge or the shelf calls this too, so a tray that is already shut must stay
  // silent and send no event.
  if (IsClosed) return;
  IsClosed = true;
  Play(&GameAudioHub::TrayClose);
  if (Ref<TrayButton> button = World::FindFirst<TrayButton>()) button->Show();
  scrollTouch_ = nullptr;
  // A food that hovers at this moment goes back to the scene instead of onto a plate.
  EndHover(false);
  OnTrayClose();
}

bool TrayController::IsOver(Vector2 at) const { return at.y < TrayShelf->Position().y; }

void TrayController::OnFrame() {
  float bottom = -5, y = IsClosed ? bottom - 1 : bottom + height;
  Vector3 place = TrayShelf->LocalPosition();
  place.y = Lerp(place.y, y, 10 * Time::DeltaTime());
  TrayShelf->SetLocalPosition(place);
  if (!IsClosed && ToolRootController::Instance())
    GameCamera::Instance()->MoveY(ToolRootController::Instance()->TrayCameraOffset);
  // The timer runs while WatchOpening has a finger for it. Food hovering over the tray holds it at
  // zero.
  if (hovering_) {
    openTimer_ = 0;
  } else if (openTouch_ && IsClosed) {
    openTimer_ += Time::DeltaTime();
    if (openTimer_ > OpenTrayDelay) Open();
  }
  Scroll();
  Arrange();
}

// --- Food comes

// Pieces of one food share a spot. Only the first one lies askew.
Ref<TrayFood> TrayController::PutOnSpot(const Ref<FoodInstance>& food, float turned) {
  TraySpot* spot = nullptr;
  for (const Ref<TraySpot>& one : spots_)
    if (one->IsTemporary && one->Has(food->OriginInstanceID)) spot = one.Get();
  float degrees = spot ? 0 : Random::Range(-InitialRotationRange, InitialRotationRange);
  // A new spot gets its food at once, since an empty temporary one shrinks away in
  // TraySpot::OnFrame. Later pieces add no tilt of their own, so they keep their angles to each
  // other.
  return (spot ? *spot : AddSpot(true)).AddFood(food, turned + degrees);
}

void TrayController::AbsorbFood(FoodGameObject& food) {
  // Instance, place, angle and size are read first, because the scene food that holds them is
  // destroyed before its double on the tray is made.
  Ref<FoodInstance> instance = food.Instance;
  Vector2 from = food.Owner().Position().XY();
  float turned = food.Owner().EulerAngles().z, scale = food.Owner().LossyScale().x;
  food.ReleaseTouch();
  FoodController::Instance()->DestroyFoodGameObject(food);
  FoodController::Instance()->AddCachedFoodInstance(instance);
  Ref<TrayFood> lying = PutOnSpot(instance, turned);
  lying->StartAt(from, scale);
  lying->SetArbsorbing();
}

bool TrayController::IsOverPlate(Vector2 at) const {
  return std::any_of(spots_.begin(), spots_.end(),
                     [&](const Ref<TraySpot>& spot) { return !spot->IsTemporary && spot->Hits(at); });
}

// Returns null when no plate accepts the food; temporary spots are never offered.
TraySpot* TrayController::FindClosestAvailablePlateForFood(const FoodInstance& food, Vector2 at) const {
  TraySpot* closest = nullptr;
  for (const Ref<TraySpot>& spot : spots_) {
    if (spot->IsTemporary || !spot->Accepts(food)) continue;
    if (!closest ||
        Distance(spot->Owner().Position().XY(), at) < Distance(closest->Owner().Position().XY(), at))
      closest = spot.Get();
  }
  return closest;
}

bool TrayController::GotFood() const {
  return std::any_of(spots_.begin(), spots_.end(), [](const Ref<TraySpot>& spot) {
    return !spot->IsTemporary && !spot->GetTrayFoods().empty();
  });
}

// Counts the food on temporary spots too, unlike GotFood, which looks at the plates alone.
int TrayController::FoodCount() const {
  size_t count = 0;
  for (const Ref<TraySpot>& spot : spots_) count += spot->GetTrayFoods().size();
  return static_cast<int>(count);
}

bool TrayController::HasItemInScene() const {
  std::vector<Ref<TrayItem>> items = GetAllBelow<TrayItem>();
  return std::any_of(items.begin(), items.end(), [](const Ref<TrayItem>& item) { return item->IsOutside(); });
}

// The food on the table is at hand in the tools, beside what didn't fit in there.
void TrayController::OnToolLoaded() {
  Ref<FoodController> foods = FoodController::Instance();
  // Both are looked up anew with each tool, as either may be absent.
  if (FridgeController::Instance())
    FridgeController::Instance()->OnFrigdeOpen.Add(this, &TrayController::Close);
  if (ShelfController::Instance()) ShelfController::Instance()->OnShelfOpen.Add(this, &TrayController::Close);
  if (ToolRootController::Instance()->Type == ToolType::CharacterView) return RemoveTempTraySpots();
  for (const Ref<FoodInstance>& food : foods->GetTableFood()) PutOnSpot(food);
}

void TrayController::RemoveTempTraySpots() {
  // Walks over a copy, because Remove erases from spots_ and would upset a loop over it.
  for (const Ref<TraySpot>& spot : std::vector<Ref<TraySpot>>(spots_))
    if (spot->IsTemporary) Remove(*spot);
}

void TrayController::Remove(TraySpot& spot) {
  std::erase(spots_, Ref<TraySpot>(&spot));
  Destroy(&spot.Owner());
}

// --- Fingers

void TrayController::OnTouch(const TouchList& touches) {
  // Has to run before WatchScroll, which forgets the scrolling finger when it lifts. As
  // scrollTouch_ is still set here, the end of a drag above the edge isn't taken for a tap that
  // closes the tray.
  WatchOpening(touches);
  WatchHover(touches);
  WatchScroll(touches);
}

// A tap beside it closes it. At the table, food that is held at the bottom of the screen
// opens it.
void TrayController::WatchOpening(const TouchList& touches) {
  Rect view = GameCamera::Instance()->View();
  Ref<ShelfController> shelf = ShelfController::Instance();
  openTouch_ = nullptr;
  for (STTouch* touch : touches) {
    Vector2 at = FoodController::FingerOf(*touch);
    // The open shelf rests at height - 5, so this is true for its last 0.3 of the way up. A finger
    // lifted earlier in the slide doesn't shut it again.
    bool isUp = TrayShelf->LocalPosition().y > height - 5.3f;
    if (touch->State == STTouchState::Release && !touch->UserData.As<FoodGameObject>() && !IsOver(at) &&
        isUp && !scrollTouch_ && !HasItemInScene() && !FoodController::IsOnButton(*touch))
      Close();
    // The lowest fifth of the view counts: with a height of 10 and a lower edge at -5, anything
    // below -3.
    if (touch->State == STTouchState::Hold && FoodController::FoodOf(*touch) &&
        at.y < view.y + 0.2f * view.height && shelf && shelf->IsClosed)
      openTouch_ = touch;
  }
  if (!openTouch_) openTimer_ = 0;
}

void TrayController::WatchHover(const TouchList& touches) {
  if (touches.empty()) EndHover(true);  // they were withdrawn
  for (STTouch* touch : touches) {
    FoodGameObject* food = FoodController::FoodOf(*touch);
    if (!food || IsClosed) continue;
    bool isOver = IsOver(FoodController::FingerOf(*touch));
    // One food hovers at a time. That of a second finger is passed over by the check below until
    // the first is done.
    if (isOver && !hovering_) {
      hovering_ = food;
      food->StartFloat();
      hoverShadow_ = TrayShadow::Create(food->Owner(), food->Instance);
      hoverShadow_->SetOrder(kHeldOrder - 30);
    }
    if (hovering_ != food) continue;
    food->FloatTo(FoodController::FingerOf(*touch) + Vector2(0, 0.25f));
    // Going back above the edge returns the food to the finger's play in the scene; letting go
    // over the tray tries to drop it on a plate.
    if (!isOver || touch->Ended()) EndHover(isOver);
  }
}

void TrayController::EndHover(bool drop) {
  // Emptied before anything else, so a second call finds nothing to end and returns quietly.
  Ref<FoodGameObject> food = std::exchange(hovering_, nullptr);
  if (hoverShadow_) std::exchange(hoverShadow_, nullptr)->Kill();
  if (!food) return;
  Ref<FoodInstance> instance = food->Instance;
  TraySpot* plate = drop ? FindClosestAvailablePlateForFood(*instance, food->GetCenterInWorld()) : nullptr;
  // No plate has room, or none was wanted: the food stays in the scene.
  if (!plate) return food->StopFloat();
  Vector2 from = food->Owner().Position().XY();
  float turned = food->Owner().EulerAngles().z, scale = food->Owner().LossyScale().x;
  food->ReleaseTouch();
  FoodController::Instance()->DestroyFoodGameObject(*food);
  plate->AddFood(instance, turned)->StartAt(from, scale);
  Play(&GameAudioHub::AddFoodToTrayPlate);
}

// --- Scrolling

bool TrayController::TakeDrag(STTouch& touch) {
  // The first finger keeps the scroll, and false tells the caller that the touch wasn't taken.
  // Start and finger are noted so that Scroll can work from the whole way and not from single
  // frames.
  if (scrollTouch_) return false;
  touch.Used = true;
  scrollTouch_ = &touch;
  scrollStart_ = TrayStuffHolder->LocalPosition().x;
  scrollFinger_ = FoodController::FingerOf(touch).x;
  return true;
}

void TrayController::WatchScroll(const TouchList& touches) {
  if (std::find(touches.begin(), touches.end(), scrollTouch_.Target()) == touches.end())
    scrollTouch_ = nullptr;
  for (STTouch* touch : touches) {
    if (!IsClosed && FoodController::IsFresh(*touch) && IsOver(FoodController::FingerOf(*touch)))
      TakeDrag(*touch);
    if (scrollTouch_.Target() == touch && touch->Ended()) scrollTouch_ = nullptr;
  }
}

// Everything on it starts at the left edge of the screen.
void TrayController::Scroll() {
  Rect view = GameCamera::Instance()->View();
  // The holder moves between most, with its left end at the screen's edge, and least, with its
  // right end at the other. For a view 20 wide most is -9.8; a length of 25 gives a least of
  // -15.2, while a length of 15 gives -9.8 as well, so there is nothing to scroll.
  float left = -view.width / 2 + 0.2f,
        length = CondimentWidth + static_cast<float>(spots_.size()) * PLATE_WIDTH, most = left,
        least = std::min(left, view.width / 2 - 0.2f - length);
  Vector3 place = TrayStuffHolder->LocalPosition();
  if (scrollTouch_) {
    constexpr float kFarthest = 1.25f, kPull = 12.5f;
    const Ref<ToolRootController>& tool = ToolRootController::Instance();
    float faster = tool && tool->Type == ToolType::FryingPan ? 1.5f : 1,
          way = FoodController::FingerOf(*scrollTouch_).x - scrollFinger_;
    target_ = scrollStart_ + faster * way;
    // What goes beyond the range is damped: 5 too far reads the curve at 5 / 12.5 = 0.4 and moves
    // the tray by 1.25 times that value, in the direction of the pull.
    float inside = Clamp(target_, least, most), beyond = target_ - inside;
    place.x =
        inside + std::copysign(kFarthest * RubberCurve(std::min(1.f, std::abs(beyond) / kPull)), beyond);
  } else {
    // A target_ of 0 is taken as not set yet and starts at the left end. The clamp also draws the
    // tray back after it was pulled too far, or when spots have gone.
    target_ = Clamp(target_ == 0 ? most : target_, least, most);
    place.x = Lerp(place.x, target_, 10 * Time::DeltaTime());
  }
  TrayStuffHolder->SetLocalPosition(place);
}

void TrayController::Arrange() const {
  // Spots stand in the order of spots_, each by its middle, so the first is half a plate past the
  // condiments. When one is added or removed, the others slide over to close up.
  float x = CondimentWidth + PLATE_WIDTH / 2;
  for (const Ref<TraySpot>& spot : spots_) {
    Vector3 place = spot->Owner().LocalPosition();
    place.x = Lerp(place.x, x, 10 * Time::DeltaTime());
    spot->Owner().SetLocalPosition(place);
    x += PLATE_WIDTH;
  }
}

}  // namespace Simmerly

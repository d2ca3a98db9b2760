/*
 * Carries one sticker through its life: it rises in its box, is dragged, sticks to food or to
 * another sticker, and at last flies off. lifeState_ picks what OnFrame does, while the touch
 * calls for positioning and turning change that state and the values the ticks ease towards. A
 * placed sticker is listed with its food, with the sticker below it if there is one, and with the
 * scene's manager, and Leave and Disappear must keep those lists in step. The scales and rotation
 * taken by InitSticker are the base for later sizes and turns.
 */
#include "modules/Rollmira/stickers/Sticker.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/scene/World.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Hubs.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/gui/SelectionGUI.h"
#include "modules/Rollmira/plating/PlatingFood.h"
#include "modules/Rollmira/plating/PlatingTool.h"
#include "modules/Rollmira/sounds/AudioHub.h"
#include "modules/Rollmira/stickers/StickerBox.h"
#include "modules/Rollmira/stickers/StickerManager.h"
#include "modules/Rollmira/tools/ToolManager.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;
using Toolkit::AudioManager;
using Toolkit::STTouch;

namespace Rollmira {

static const PresentationSounds& Sounds() { return TheGame().restaurantAudioHub->presentation; }
static const Toolkit::Vector3AnimationCurve& StickerCurve(const char* name) {
  return (*Curves().accessories)[name];
}
static SceneObject& TouchCamera() { return TheGame().cameraManager->mainCamera->Owner(); }
static float Now() { return static_cast<float>(Time::Now()); }

void PlatingFoodAccessory::Fields(FieldVisitor& f) {
  f("colliderRef", colliderRef), f("graphicTransform", graphicTransform), f("boxOffset", boxOffset);
  f("boxGraphicScale", boxGraphicScale);
}

// --- In its box

void PlatingFoodAccessory::InitSticker(PlatingFoodAccessoryBox& accessoryBox, bool setActive) {
  box_ = &accessoryBox;
  graphicTransform->SetLayerBelow(Layer::kNotInPhotos);
  initAppearRotation_ = Owner().Rotation();
  initTransScale_ = Owner().LossyScale();
  // Read before Appear shrinks the graphic, so InitSticker has to come first.
  initGraphicScale_ = graphicTransform->LocalScale();
  Owner().SetActive(setActive);
}

void PlatingFoodAccessory::Appear(float waitTime) {
  lifeState_ = LifeState::Appearing;
  // Negative while it waits, counted in shares of accessoryAppearTime: 0.2 waits a fifth of that
  // time.
  appearT_ = -waitTime;
  graphicTransform->SetLocalScale(0.001f);
  // PositionTouchEnd turns it on again when the sticker sticks.
  colliderRef->SetEnabled(false);
  Owner().SetActive(true);
}

void PlatingFoodAccessory::OnFrame() {
  switch (lifeState_) {
    case LifeState::Appearing:
    case LifeState::IdlingInBox:
      // Idling shares the tick of appearing, so that the sticker goes on facing the camera.
      return TickAppearing();
    case LifeState::Dragged:
      return TickDragged();
    case LifeState::Placed:
      return TickPlaced();
    case LifeState::Disappearing:
      return TickDisappearing();
    default:
      return;
  }
}

// It rises, and looks at the child.
void PlatingFoodAccessory::TickAppearing() {
  if (lifeState_ == LifeState::Appearing) {
    appearT_ = std::min(appearT_ + Time::DeltaTime() / PlatingFoodAccessoryManager::accessoryAppearTime, 1.f);
    if (appearT_ >= 1) lifeState_ = LifeState::IdlingInBox;
    if (appearT_ <= 0) return;
    graphicTransform->SetLocalScale(initGraphicScale_ * boxGraphicScale *
                                    StickerCurve("appearScaleCurve").x(appearT_));
    Vector3 rest = box_->StickerRoot().Position(), start = rest - Vector3(0, 0.2f, 0);
    Owner().SetPosition(start + (rest + boxOffset - start) * StickerCurve("appearCurve").x(appearT_));
  }
  // Forward points away from the camera, so the picture faces it; FindSurface relies on the same
  // when it takes -Forward as the normal.
  Quaternion facing = Quaternion::LookRotation(Owner().Position() - TouchCamera().Position());
  Owner().SetRotation(Slerp(initAppearRotation_, facing, appearT_));
}

// --- Carried

std::vector<PlatingFoodAccessory::Sticker> PlatingFoodAccessory::Carried() const {
  std::vector<Sticker> all = GetAllBelow<PlatingFoodAccessory>();
  std::erase_if(all, [this](const Sticker& one) { return one.Get() == this; });
  return all;
}

// Takes the sticker off the lists but leaves attachedToFood and attachedToAccessory set, so the
// caller clears them where needed.
void PlatingFoodAccessory::Leave() {
  if (attachedToFood) attachedToFood->RemoveAccessory(*this);
  if (attachedToAccessory)
    std::erase_if(attachedToAccessory->attachedAccessories_,
                  [this](const Sticker& one) { return one == this; });
}

void PlatingFoodAccessory::PostitionTouchStart(STTouch& touch) {
  if (positionTouch_) return;
  timeStartedDragging_ = Now();
  touch.Used = true;
  positionTouch_ = &touch;
  lifeState_ = LifeState::Dragged;
  // Before the two pointers are cleared, since Leave follows them.
  Leave();
  attachedToFood = nullptr;
  attachedToAccessory = nullptr;
  Owner().SetParent(nullptr);
  graphicTransform->SetLocalScale(initGraphicScale_);
  draggedAccessoryChildren_ = Carried();
  // With its own and the carried colliders off, FindSurface does not hit what is being dragged.
  colliderRef->SetEnabled(false);
  for (const Sticker& one : draggedAccessoryChildren_) one->colliderRef->SetEnabled(false);
  selectionGui_ = TheGame().toolManager->Get<PlatingTool>(ToolType::Plating)->GetSelectionGui();
  highlight_ = removal_ = {};
  AudioManager::PlayEffect(Sounds().stickerTouchDown, &touch);
}

void PlatingFoodAccessory::PositionTouchUpdate(const STTouch& touch) {
  if (positionTouch_ != &touch) return;
  if (selectionGui_->IsEnabled()) selectionGui_->SetPosition(Owner().Position());
  if (isRotatingScaling_ || touch.Tapped())
    selectionGui_->Disappear();
  else
    selectionGui_->Appear();
}

// What is a little above the finger, where the child sees it; else what is right below the finger.
std::optional<PlatingFoodAccessory::Surface> PlatingFoodAccessory::FindSurface() const {
  constexpr float kWidth = 0.06f, kAbove = 0.22f;
  Ray ray = positionTouch_->ToRay(dragger ? dragger->initTouchToStickerDelta : Vector2());
  for (const Vector3& up : {TouchCamera().Up() * kAbove, Vector3()}) {
    RaycastHit3D hit = Physics3D::SphereCast({ray.origin + up, ray.direction}, kWidth, 100,
                                             {.layers = Layer::Mask(Layer::kPlatingFood, Layer::kStickers)});
    if (!hit) continue;
    Surface surface{{}, hit.collider->GetAbove<PlatingFoodAccessory>(), hit.point, hit.normal};
    surface.food = surface.sticker ? surface.sticker->attachedToFood : hit.collider->GetAbove<PlatingFood>();
    if (surface.sticker) surface.normal = -surface.sticker->Owner().Forward();  // at its rim, too
    // A hit that leads to no food does not count, and the next ray, if any, is tried.
    if (surface.food) return surface;
  }
  return std::nullopt;
}

// Spikes keep it off.
float PlatingFoodAccessory::CheckExtraOffset(const PlatingFood* food) {
  const FoodInstance* one = food ? food->foodInstance.Get() : nullptr;
  bool isSpiky = one && one->blueprint->type == FoodType::URCHIN && !one->isExtrusion &&
                 !one->GetAttachedFoodInstances().empty();
  // An urchin that has food attached and is no extrusion gives 0.1; anything else, null included,
  // gives 0.015.
  return isSpiky ? 0.1f : 0.015f;
}

void PlatingFoodAccessory::HintFood(PlatingFood& food) {
  // The first tick over a food bounces and sounds; later ticks renew the glow. Forgetting the
  // sticker lets it bounce again when the finger comes back to it.
  if (lastBouncedFood_ != &food) {
    lastBouncedFood_ = &food;
    lastBouncedSticker_ = nullptr;
    food.BounceHint();
    PlatingTool::PlayStackIndicationSound(food.stackIndex, Owner().Position());
    return;
  }
  food.HighlightStacking();
  // A full food marks the first sticker of its list as the one to go.
  if (food.accessories.size() >= PlatingTool::MaxAccessoriesOnFood)
    food.accessories.front()->HighlightRemoval();
}

void PlatingFoodAccessory::HintSticker(PlatingFoodAccessory& sticker) {
  sticker.HighlightStacking();
  if (lastBouncedSticker_ != &sticker) {
    lastBouncedSticker_ = &sticker;
    lastBouncedFood_ = nullptr;
    sticker.BounceHint();
    PlatingTool::PlayStackIndicationSound(sticker.stackIndex, Owner().Position());
  }
  // FindSurface returns no sticker without a food, so the pointer holds here.
  const std::vector<Sticker>& all = sticker.attachedToFood->accessories;
  if (all.size() >= PlatingTool::MaxAccessoriesOnFood) all.front()->HighlightRemoval();
}

float PlatingFoodAccessory::Hint(const Surface& surface) {
  constexpr float kHovers = 0.03f;
  if (surface.sticker) {
    HintSticker(*surface.sticker);
    return kHovers;
  }
  // Read before HintFood, which remembers the food: the first tick hovers at 0.03, later ones at
  // 0.045 or, over spikes, 0.13.
  bool isNew = lastBouncedFood_ != surface.food;
  HintFood(*surface.food);
  return kHovers + (isNew ? 0 : CheckExtraOffset(surface.food.Get()));
}

void PlatingFoodAccessory::TickDragged() {
  if (!positionTouch_) return;
  float seconds = Time::DeltaTime();
  Quaternion turn = Quaternion::AngleAxis(currentTouchAngle_, {0, 0, 1}), rest;
  Vector3 place;
  std::optional<Surface> surface = FindSurface();
  if (surface) {
    place = surface->point + surface->normal * Hint(*surface);
    rest = Quaternion::LookRotation(-surface->normal, {0, 1, 1});  // upright, on top and on a side
  } else {
    // Coming back to the same food then bounces it again.
    lastBouncedFood_ = nullptr;
    place = dragger ? dragger->touchWorldPositionInDepth : Owner().Position();
    rest = Quaternion::LookRotation(Owner().Position() - TouchCamera().Position());
  }
  // Turning and resizing holds the place, so the finger can circle round it.
  if (!isRotatingScaling_) Owner().SetPosition(Lerp(Owner().Position(), place, 12 * seconds));
  // At 60 ticks a second a factor of 30 covers half the remaining way in each.
  Owner().SetRotation(Slerp(Owner().Rotation(), rest * turn, (surface ? 20 : 30) * seconds));
  if (isRotatingScaling_) SetLossyScale();
}

// --- Turned and resized

static float AngleAround(const Vector3& middle, const STTouch& touch) {
  return -std::atan2(middle.y - touch.Position.y, middle.x - touch.Position.x) * kRadToDeg;
}
static float DistanceFrom(const Vector3& middle, const STTouch& touch) {
  // Shares of the screen, not pixels: 100 of 1000 across counts 0.1.
  return Vector2((middle.x - touch.Position.x) / static_cast<float>(Screen::Width()),
                 (middle.y - touch.Position.y) / static_cast<float>(Screen::Height()))
      .Length();
}

void PlatingFoodAccessory::TouchRotateStart(const STTouch& touch) {
  Vector3 middle = TheGame().cameraManager->mainCamera->WorldToScreen(Owner().Position());
  prevTouchAngle_ = AngleAround(middle, touch);
  prevTouchDist_ = DistanceFrom(middle, touch);
  isRotatingScaling_ = true;
}

void PlatingFoodAccessory::TouchRotateUpdate(const STTouch& touch) {
  Vector3 middle = TheGame().cameraManager->mainCamera->WorldToScreen(Owner().Position());
  float angle = AngleAround(middle, touch), away = DistanceFrom(middle, touch),
        turned = angle - prevTouchAngle_;
  // The angle jumps at 180 degrees: from 179 to -179 gives -358, which becomes 2.
  currentTouchAngle_ -= turned > 180 ? turned - 360 : turned < -180 ? turned + 360 : turned;
  SetScaleMultiplier(away - prevTouchDist_);
  for (const Sticker& one : draggedAccessoryChildren_) {
    one->SetScaleMultiplier(away - prevTouchDist_);
    one->SetLossyScale();
  }
  prevTouchAngle_ = angle;
  prevTouchDist_ = away;
}

void PlatingFoodAccessory::SetScaleMultiplier(float touchDelta) {
  // Moving out by a tenth of the screen adds 0.2, within half and one and a half times the size.
  scaleMultiplier_ = Clamp(scaleMultiplier_ + 2 * touchDelta, 0.5f, 1.5f);
}

// The same size on whatever it sticks.
void PlatingFoodAccessory::SetLossyScale() {
  Vector3 parent = Owner().Parent() ? Owner().Parent()->LossyScale() : Vector3(1, 1, 1);
  // Divides the parent's scale out: 0.2 below a parent of 2 at multiplier 1.5 becomes 0.15 locally
  // and 0.3 in the world. Needs calling again after each change of parent.
  Owner().SetLocalScale(
      Vector3(initTransScale_.x / parent.x, initTransScale_.y / parent.y, initTransScale_.z / parent.z) *
      scaleMultiplier_);
}

// --- Dropped

void PlatingFoodAccessory::StickTo(const Surface& surface) {
  lifeState_ = LifeState::Placed;
  attachedToFood = surface.food;
  attachedToAccessory = surface.sticker;
  surface.food->AddAccessory(*this);
  // Taken after AddAccessory, so that the count includes this sticker.
  stackIndex = static_cast<int>(surface.food->accessories.size());
  SceneObject* below = &*surface.food->parentingTransform;
  float offset = CheckExtraOffset(surface.food.Get());
  if (surface.sticker) {
    surface.sticker->attachedAccessories_.emplace_back(this);
    below = &surface.sticker->Owner();
    offset = CheckExtraOffset(nullptr);
    Owner().SetParent(below);
  }
  surface.food->BounceImpact(0.3f, 1, Owner().Position().x < surface.food->Owner().Position().x);
  SetLossyScale();
  // In the space of what it sticks to, so it follows when that moves; TickPlaced glides there.
  targetLocalPosition_ = below->InverseTransformPoint(surface.point + surface.normal * offset);
  if (surface.sticker && surface.food->accessories.size() > PlatingTool::MaxAccessoriesOnFood)
    TryReplaceOnFood();
}

// The one below it is about to go.
bool PlatingFoodAccessory::TryReplaceOnFood() {
  // A ray from one unit outside towards the food's middle finds its surface below this sticker. If
  // it misses, the sticker stays attached where it is.
  Vector3 way = (attachedToFood->Owner().Position() - Owner().Position()).Normalized();
  RaycastHit3D hit;
  if (!attachedToFood->meshCollider->Raycast({Owner().Position() - way, way}, 100, hit)) return false;
  Ref<PlatingFood> food = attachedToFood;
  Leave();
  attachedToAccessory = nullptr;
  food->AddAccessory(*this);
  SetLossyScale();
  targetLocalPosition_ = food->parentingTransform->InverseTransformPoint(hit.point + hit.normal * 0.015f);
  stackIndex = 1;
  return true;
}

void PlatingFoodAccessory::PositionTouchEnd(STTouch& touch) {
  constexpr float kShort = 0.3f;
  if (positionTouch_ != &touch) return;
  // A tap on a sticker that has stuck before sends it off; on its first way out of the box a tap
  // counts as a drop.
  bool wasTapped = wasPlaced_ && touch.Tapped();
  std::optional<Surface> surface = wasTapped ? std::nullopt : FindSurface();
  // Takes the old value while storing the new one: true as long as it had not stuck before this
  // touch.
  bool isFirst = !std::exchange(wasPlaced_, wasPlaced_ || surface);
  if (surface) {
    StickTo(*surface);
    PlatingFoodAccessoryManager::Get().AddAccessoryToScene(*this);
    for (const Sticker& one : draggedAccessoryChildren_) one->colliderRef->SetEnabled(true);
    colliderRef->SetEnabled(true);
    graphicTransform->SetLayerBelow(Layer::kStickers);
    placedT_ = 0;
    AudioManager::PlayEffect(Sounds().stickerPlacedOnFood, &touch);
  } else {
    Disappear(true);
  }
  if (isFirst) {
    // The next kind comes after a sticker has stuck or after a hold under 0.3 seconds; a longer
    // miss offers the same one again.
    if (surface || Now() - timeStartedDragging_ < kShort) box_->CycleToNextAccessory();
    box_->AppearCurrentAccessoryStart(0.2f);
  }
  selectionGui_->Disappear();
  draggedAccessoryChildren_.clear();
  isRotatingScaling_ = false;
  // Cleared last, as FindSurface needs the touch.
  positionTouch_ = nullptr;
}

// --- On the food

void PlatingFoodAccessory::HighlightStacking() { highlight_.asked = Now(); }
void PlatingFoodAccessory::HighlightRemoval() { removal_.asked = Now(); }

void PlatingFoodAccessory::Glow::Tick() {
  constexpr float kLasts = 0.1f;
  const Toolkit::Vector3AnimationCurve& curve = StickerCurve("highlightCurve");
  // The glow lasts only 0.1 seconds after the last request, so it has to be asked for again each
  // tick.
  if (Now() - asked < kLasts) {
    // The lower bound keeps fmod from dividing by zero on an empty curve.
    time = std::fmod(time + Time::DeltaTime(), std::max(curve.Duration(), 0.01f));
    amount = curve.x(time);
  } else {
    // Fades by 1 a second: from 0.5 it is gone after half a second.
    amount = std::max(amount - Time::DeltaTime(), 0.f);
  }
}

void PlatingFoodAccessory::TickPlaced() {
  float seconds = Time::DeltaTime(), before = highlight_.amount + removal_.amount;
  highlight_.Tick();
  removal_.Tick();
  // The old amounts count too, so the colour is written once more when both have just reached
  // zero.
  if (before + highlight_.amount + removal_.amount > 0)
    if (Ref<SpriteRenderer> picture = graphicTransform->Get<SpriteRenderer>())
      picture->SetColor(
          Lerp(Lerp(Color::White(), {1, 0.93f, 0.5f}, highlight_.amount), {1, 0.5f, 0.45f}, removal_.amount));
  placedT_ = std::min(placedT_ + seconds / PlatingFoodAccessoryManager::accessoryPlaceTime, 1.f);
  float size = StickerCurve("placeCurve").x(placedT_);
  if (bounceHintT_ >= 0) {
    // Runs from 0 to 1 in half a second; negative means off.
    bounceHintT_ += 2 * seconds;
    size += StickerCurve("bounceHintCurve").x(bounceHintT_);
    if (bounceHintT_ > 1) bounceHintT_ = -1;
  }
  graphicTransform->SetLocalScale(initGraphicScale_ * size);
  // The stack index shifts the phase, so that stickers do not shake in step.
  float shake = removal_.amount > 0 ? std::sin(12 * Now() + static_cast<float>(stackIndex)) * 0.01f : 0;
  graphicTransform->SetLocalPosition({shake, 0, 0});
  Owner().SetLocalPosition(Lerp(Owner().LocalPosition(), targetLocalPosition_, 12 * seconds));
}

// --- Gone

void PlatingFoodAccessory::Disappear(bool playSound) {
  if (lifeState_ == LifeState::Disappearing) return;
  if (isInstance) Owner().SetParent(nullptr);
  if (playSound) AudioManager::PlayEffect(Sounds().stickerFlyingAway, graphicTransform->Position());
  lifeState_ = LifeState::Disappearing;
  disappearT_ = 0;
  initDisappearScale_ = graphicTransform->LocalScale();
  // Thrown up at 3 and pulled down at 10, it would be highest after 0.3 seconds, at 0.45 units.
  velocity_ = {Random::Range(-1.f, 1.f), 3, 0};
  Leave();
  PlatingFoodAccessoryManager::Get().RemoveAccessoryFromScene(*this);
  // Moved out first, because each one's Leave erases itself from attachedAccessories_ and would
  // upset the loop.
  std::vector<Sticker> others = std::move(attachedAccessories_);
  attachedAccessories_.clear();
  for (const Sticker& one : others) one->Disappear(false);
}

void PlatingFoodAccessory::TickDisappearing() {
  float seconds = Time::DeltaTime();
  disappearT_ += seconds / PlatingFoodAccessoryManager::accessoryDisappearTime;
  if (disappearT_ >= 1) return DisappearEnd();
  graphicTransform->SetLocalScale(initDisappearScale_ *
                                  std::max(1 - StickerCurve("disappearScaleCurve").x(disappearT_), 0.001f));
  velocity_.y -= 10 * seconds;
  Owner().SetPosition(Owner().Position() + velocity_ * seconds);
}

void PlatingFoodAccessory::DisappearEnd() {
  lifeState_ = LifeState::None;
  // Only instances are destroyed; another is just switched off, and Appear can switch it on again.
  if (!isInstance) return Owner().SetActive(false);
  PlatingFoodAccessoryManager::Get().RemoveAccessoryFromScene(*this);
  Destroy(&Owner());
}

}  // namespace Rollmira

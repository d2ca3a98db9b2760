/*
 * Moves a spice along with the finger that grips it and turns its motion outside the tray into
 * colour and taste on food or in liquid. Touches only update the grip; OnFrame then follows it,
 * measures how far the item itself has moved, and counts a way down followed by a way up as a
 * shake. A shake spices food right at the opening at once. Otherwise a routine waits for the fall
 * and then looks for what lies below.
 */
#include "modules/Simmerly/tray/TrayItem.h"

#include <algorithm>
#include <cmath>

#include "engine/animation/Animation.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Simmerly/cameras/GameCamera.h"
#include "modules/Simmerly/effects/ParticleHub.h"
#include "modules/Simmerly/kitchen/ToolRootController.h"
#include "modules/Simmerly/tools/Liquid.h"
#include "modules/Simmerly/tray/TrayController.h"

using namespace engine;
using namespace Toolkit;

namespace Simmerly {

static constexpr float kMouth = 0.85f;  // how far the holes are from the middle
static constexpr float kShake = 0.1f;   // down at least so far, and up again
static constexpr int kLyingOrder = 560, kHeldOrder = 680;

void TrayItem::Fields(FieldVisitor& f) {
  f("taste", taste), f("SplatColor", SplatColor), f("ShakeSoundEffect", ShakeSoundEffect),
      f("FartSoundEffect", FartSoundEffect), f("FartChansIn", FartChansIn),
      f("SoundEffectDelay", SoundEffectDelay), f("ShakeEmitRate", ShakeEmitRate);
}

void TrayItem::OnStart() {
  orgPos_ = Owner().LocalPosition().XY();
  RoradeVoriz::Instance()->AddTouchDelegate({this, &TrayItem::OnTouch}, TouchPriority::TRAY_ITEMS);
  TrayController::Instance()->OnTrayClose.Add(this, &TrayItem::OnTrayClose);
}

void TrayItem::OnTouch(const TouchList& touches) {
  bool isReachable = !TrayController::Instance()->IsClosed || grip_.Holds();
  // Update returns true in the frame of letting go but keeps the lift; Release ends it, so Follow
  // starts to bring the item home.
  if (isReachable && grip_.Update(touches, Owner().Position().XY(), {0.5f, 0.95f})) grip_.Release();
}

void TrayItem::OnFrame() {
  // Taken before Follow, so a shake is measured on the eased way of the item and not on that of
  // the finger.
  float before = Owner().Position().y;
  Follow();
  lastShake_ += Time::DeltaTime();
  if (outsideTray_ && angle_ > 140)
    FeelShake(before - Owner().Position().y);
  else
    wayDown_ = 0;
  GetBelow<SpriteRenderer>()->SetSortingOrder(grip_.Lifted() || waitingForSound_ ? kHeldOrder : kLyingOrder);
}

void TrayItem::Follow() {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  Ref<TrayController> tray = TrayController::Instance();
  bool isHeld = grip_.Lifted();
  bool isOutside = isHeld && !tray->IsOver(grip_.Finger());
  if (isOutside != outsideTray_) {
    // Set before the event, so a listener that asks IsOutside gets the new answer.
    outsideTray_ = isOutside;
    tray->OnTrayItemMovedDelegate();
  }
  // The exponent keeps the speed alike at any frame rate: held, a frame of 1/60 s covers 1 -
  // exp(-0.5), about 0.39 of the way; going home it is about 0.19.
  float share = 1 - std::exp(-(isHeld ? 30.f : 12.5f) * Time::DeltaTime());
  if (isHeld)
    Owner().SetPosition(
        Lerp(Owner().Position(), grip_.Finger() + Vector2(0, isOutside ? 0.6f : 0.2f), share));
  else
    Owner().SetLocalPosition(Lerp(Owner().LocalPosition(), orgPos_, share));
  angle_ = Lerp(angle_, isOutside ? 180 - (tool ? tool->TrayItemAngleOffset : 0) : 0, share);
  Owner().SetLocalEulerAngles({0, 0, angle_});
  float deep = isOutside && tool ? GameCamera::Instance()->SizeAt(tool->TrayItemDepthOffset) : 1;
  Owner().SetLocalScale(
      Lerp(Owner().LocalScale().x, isOutside && tool ? deep * tool->TrayItemDownScale : 1, share));
  // Armed while held and used up once the item is within 0.4 of its place, so the sound comes once
  // per lift. Until then OnFrame also keeps the item in the front order.
  if (isHeld) waitingForSound_ = true;
  if (isHeld || !waitingForSound_ || Distance(Owner().LocalPosition().XY(), orgPos_) > 0.4f) return;
  waitingForSound_ = false;
  Play(&GameAudioHub::PutDownTrayItem);
}

// Gets the way of one frame, positive when down. Four frames of 0.03 add up to 0.12, more than
// kShake, so the next frame upward shakes, unless the last shake was at most 0.1 s ago. A frame
// without motion doesn't end the way down; one upward clears it in either case.
void TrayItem::FeelShake(float down) {
  if (taste == SpiceTaste::LEMON) Drip();
  if (down >= 0) {
    wayDown_ += down;
    return;
  }
  if (wayDown_ > kShake && lastShake_ > 0.1f) Shake();
  wayDown_ = 0;
}

Vector2 TrayItem::Opening() const { return Owner().TransformPoint({0, kMouth}).XY(); }

// What comes out falls, and spices what it hits.
void TrayItem::Sprinkle(int count) {
  FireEffect(&ParticleHub::Sprinkles, Opening(), count, SplatColor);
  constexpr int kBeside = 5;  // one in so many hits
  // Ten grains make two hits; a drip of three would make none, so max keeps one.
  StartRoutine(Fall(Opening(), std::max(1, count / kBeside)));
}

// The start is a copy, so the grains fall from where they left even if the item moves on. The tool
// is asked for after the wait, since it may have changed meanwhile. Liquid takes the whole fall
// with its first hit, at a fixed amount of 5, while food gets 1 for each hit and the loop goes on.
Routine TrayItem::Fall(Vector2 from, int count) {
  constexpr float kFalling = 0.3f, kSpread = 0.3f;  // seconds; to each side
  co_await Seconds(kFalling);
  constexpr float kDeepest = 0.9f;  // where it lands, seen from above
  Ref<ToolRootController> tool = ToolRootController::Instance();
  for (int i = 0; i < count; ++i) {
    float down = tool && tool->SeenFromAbove ? Random::Range(0.1f, kDeepest) : 0;
    Vector2 at = from + Vector2(Random::Range(-kSpread, kSpread), -down);
    if (Ref<Liquid> liquid = Liquid::Instance(); liquid && liquid->IsBelow(at)) {
      liquid->AddSplatColor(SplatColor);
      liquid->AddSpiceTaste(taste, 5);
      co_return;
    } else if (Ref<FoodGameObject> food = FoodBelow(at)) {
      Spice(*food, food->ToFood(at));
    }
  }
}

void TrayItem::Spice(FoodGameObject& food, Vector2 at) const {
  // The point is in the food's own coordinates; a miss is moved to near its middle, so the splat
  // still goes with the taste.
  if (!food.Instance->Covers(at)) at = food.Instance->Center() + Random::InsideCircle() * 0.4f;
  food.Instance->RootAddSpiceTaste(taste, 1);
  food.Instance->RootAddSpiceSplat(SplatColor, at);
}

// A lemon drips by itself.
void TrayItem::Drip() {
  untilDrip_ -= Time::DeltaTime();
  if (untilDrip_ > 0) return;
  untilDrip_ = Random::Range(1.5f, 2.3f);
  Sprinkle(Random::Range(1, 4));
}

// Seen from above, the point must be covered by the food. From the side, food counts when the
// point is within half its width and its middle is less than 0.4 above the point: for a point at
// height 2, a middle at 2.3 counts and one at 2.5 doesn't.
Ref<FoodGameObject> TrayItem::FoodBelow(Vector2 at) const {
  Ref<ToolRootController> tool = ToolRootController::Instance();
  Ref<FoodController> foods = FoodController::Instance();
  if (tool && tool->SeenFromAbove) return FoodAt(at);
  Ref<FoodGameObject> highest;
  for (const Ref<FoodInstance>& food : foods->GetActiveFood()) {
    if (!food->Object) continue;
    Vector2 place = food->Object->GetCenterInWorld();
    float reach = food->Size().x * food->Object->Scale() / 2;
    if (std::abs(place.x - at.x) < reach && place.y < at.y + 0.4f &&
        (!highest || place.y > highest->GetCenterInWorld().y))
      highest = food->Object;
  }
  return highest;
}

Ref<FoodGameObject> TrayItem::FoodAt(Vector2 at) {
  const FoodController::Foods& foods = FoodController::Instance()->GetActiveFood();
  // Goes from the back of the list, so the last of overlapping foods wins; an empty list ends at
  // once.
  for (size_t i = foods.size(); i-- > 0;)
    if (Ref<FoodGameObject> food = foods[i]->Object; food && food->Covers(at)) return food;
  return nullptr;
}

// Right at food everything lands on it.
void TrayItem::Shake() {
  constexpr int kBurst = 30;
  lastShake_ = 0;
  if (Ref<Animation> squeeze = GetBelow<Animation>()) {
    squeeze->Rewind("Squeeze");
    squeeze->State("Squeeze")->speed = 2;
    squeeze->Play("Squeeze");
  }
  CallAfter(SoundEffectDelay, [this] {
    PlayEffect(FartSoundEffect && Random::Range(0, FartChansIn) == 0 ? FartSoundEffect : ShakeSoundEffect);
  });
  Ref<FoodGameObject> food = FoodAt(Opening());
  if (!food) return Sprinkle(ShakeEmitRate);
  FireEffect(&ParticleHub::Sprinkles, Opening(), kBurst, SplatColor);
  food->Squash(1.5f);
  Spice(*food, food->ToFood(Opening()));
}

}  // namespace Simmerly

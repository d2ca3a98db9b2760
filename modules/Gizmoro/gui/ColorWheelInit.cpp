/*
 * Builds two rings of swatches and turns touches into a colour index. OnStart places the swatches,
 * then marks the world's current colour. After that Touch finds the index under the finger, and
 * SelectIndex moves the mark and tells the world. Touch also sets a tilt for the block, which
 * OnFrame approaches bit by bit.
 */
#include "modules/Gizmoro/gui/ColorWheelInit.h"

#include <cmath>
#include <numbers>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"
#include "engine/scene/World.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "modules/Gizmoro/gui/ColoredBlock.h"
#include "modules/Gizmoro/gui/MainSceneMenu2.h"
#include "modules/Gizmoro/map/World.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

constexpr int kSectors = 16;
constexpr float kRadians = std::numbers::pi_v<float> / 180, kSector = 360.f / kSectors;

void ColorWheelInit::Fields(FieldVisitor& f) {
  f("swatch", swatch), f("indicator", indicator), f("block", block), f("menu", menu);
}

// The half puts a swatch in the middle of its sector: index 0 lies at 11.25 degrees outside, index
// 16 at the same angle inside.
Vector2 ColorWheelInit::PlaceOf(int index) {
  float angle = (static_cast<float>(index % kSectors) + 0.5f) * kSector * kRadians;
  return Vector2(std::cos(angle), std::sin(angle)) * (index < kSectors ? kOuter : kInner);
}

void ColorWheelInit::OnStart() {
  for (int i = 0; i < 2 * kSectors; ++i) {
    Ref<SceneObject> one = Instantiate(swatch, &Owner());
    RectTransform::Of(one.Get())->SetAnchoredPosition(PlaceOf(i));
    one->SetLocalScale(i < kSectors ? 1.f : 0.72f);
    one->Get<Image>()->SetColor(World::Instance()->colorForBlockType(i));
  }
  // The swatches have just become children too, so the mark has to move behind them in the order.
  indicator->SetAsLastSibling();
  SelectIndex(World::Instance()->CurrentColor());
}

void ColorWheelInit::SelectIndex(int index) {
  RectTransform::Of(indicator.Get())->SetAnchoredPosition(PlaceOf(index));
  indicator->SetLocalScale(index < kSectors ? 1.f : 0.72f);
  World::Instance()->SetCurrentColor(index);
}

// Between the rings and where a tap closes the wheel there is room for a finger that misses.
void ColorWheelInit::Touch(Vector2 position, bool isDrag) {
  constexpr float kBetween = 220, kBeyond = 278, kNearest = 160, kFarthest = 360;
  Vector2 from;
  if (!RectTransform::Of(&Owner())->ScreenToLocal(position, nullptr, from)) return;
  float far = from.Length();
  // A tap at 150 closes the wheel, one at 300 does nothing; a drag never closes it.
  if (!isDrag && (far < kNearest || far > kFarthest)) return menu->DidSelectColor();
  if (far < kNearest || far > kBeyond) return;
  float angle = std::atan2(from.y, from.x) / kRadians;
  // atan2 gives negative angles for the lower half: -10 becomes 350 and so sector 15. The
  // remainder catches a sum that rounds to 360.
  int sector = static_cast<int>((angle < 0 ? angle + 360 : angle) / kSector) % kSectors;
  int index = far < kBetween ? sector + kSectors : sector;
  if (index != World::Instance()->CurrentColor())
    AudioManager::Play("colorSelect", 0.9f + 0.02f * static_cast<float>(sector));
  SelectIndex(index);
  RotateBlockTowardsPoint(from);
}

void ColorWheelInit::RotateBlockTowardsPoint(Vector2 point) {
  constexpr float kTilt = 0.5f / kRadians;
  // Only the direction counts: both rings tilt the block by the same angle, about 29 degrees.
  Vector2 way = point.Normalized() * kTilt;
  blockTargetRotation_ = Quaternion::Euler({way.y, -way.x, 0});
}

void ColorWheelInit::OnFrame() {
  block->SetRotation(Slerp(block->Rotation(), blockTargetRotation_, Clamp01(2 * Time::DeltaTime())));
}

}  // namespace Gizmoro

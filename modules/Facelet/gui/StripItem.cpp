/*
 * Runs the icons in the strips; stamps, face pieces and swatches share one handling of fingers and
 * differ in what Tap, Hold and Take do. A long press may take an icon, a drag begun steeply
 * upwards takes it too, other drags scroll the strip, and a click that took nothing is a tap.
 * wasTaken_ and scrolls_ carry that decision from one event to the next. Prepare must come before
 * any touch, since it sets the hub and the strip that the handlers use; the picture can be loaded
 * later.
 */
#include "modules/Facelet/gui/StripItem.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/animation/Easing.h"
#include "engine/core/Text.h"
#include "engine/core/Time.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/ScrollRect.h"
#include "modules/Facelet/doll/CharacterAnimation.h"
#include "modules/Facelet/game/UserInteraction.h"
#include "modules/Facelet/paint/Loose.h"

using namespace engine;

namespace Facelet {

// Tells which icons turn to their mirror image when tapped or taken. The set is built once, on the
// first call, and is matched against the object's name.
bool HasTwoSides(const std::string& name) {
  static const std::set<std::string> sided = [] {
    std::set<std::string> names;
    for (int stamp : {3,  4,  5,  7,  8, 9, 10, 46, 11, 14, 16, 18, 19, 20, 28, 34, 39, 43, 52,
                      53, 21, 30, 45, 6, 1, 12, 13, 15, 17, 22, 23, 24, 42, 44, 54, 58, 79})
      names.insert("Stamp_" + std::to_string(stamp));
    for (int eye : {3, 5, 6, 7, 8, 9, 10}) names.insert("Eye_" + std::to_string(eye));
    for (int brow = 1; brow <= 12; ++brow) names.insert("Eyebrow_" + std::to_string(brow));
    return names;
  }();
  return sided.contains(name);
}

// --- Any of them

// What can be seen of it, not stretched.
static Rect VisibleSquare(const Texture& picture) {
  // Reading the pixels of a file's picture would keep them.
  const int step = picture.IsFromFile() ? Texture::kCell : 1;
  auto isVisible = [&](int x, int y) {
    return step > 1 ? picture.CellVisible(x / step, y / step) : picture.Pixel(x, y).a >= 8;
  };
  // The least corner starts at the far end so that the first visible spot replaces it.
  Vector2 whole{static_cast<float>(picture.Width()), static_cast<float>(picture.Height())}, least = whole,
                                                                                            most;
  for (int y = 0; y < picture.Height(); y += step)
    for (int x = 0; x < picture.Width(); x += step) {
      if (!isVisible(x, y)) continue;
      Vector2 at{static_cast<float>(x), static_cast<float>(y)};
      least = {std::min(least.x, at.x), std::min(least.y, at.y)};
      most = {std::max(most.x, at.x + static_cast<float>(step)),
              std::max(most.y, at.y + static_cast<float>(step))};
    }
  // The longer side makes the square, centred on what is visible. In a 200 by 100 picture visible
  // from 50 to 150 across and 40 to 60 up, the size is 100 and the result is x 0.25, y 0, width
  // 0.5, height 1. A wide shape can give a y below 0 and a height above 1.
  Vector2 middle = (least + most) / 2, size = Vector2(1, 1) * std::max(most.x - least.x, most.y - least.y);
  return {(middle.x - size.x / 2) / whole.x, (middle.y - size.y / 2) / whole.y, size.x / whole.x,
          size.y / whole.y};
}

// Faces are drawn with much room about them.
static Ref<Texture> Cut(const Texture& picture, const Rect& part) {
  const float wide = static_cast<float>(picture.Width()), high = static_cast<float>(picture.Height());
  // The part is square in pixels, so its width alone gives the size. Rounding up keeps a partly
  // covered last column.
  const int left = FloorToInt(part.x * wide), low = FloorToInt(part.y * high),
            size = CeilToInt(part.width * wide);
  Ref<Texture> cut = MakeAsset<Texture>(size, size);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) cut->SetPixel(x, y, picture.Pixel(left + x, low + y));
  return cut;
}

// Keeps the loader without calling it and switches the image off, so nothing blank shows until
// LoadPicture has run.
void StripItem::Prepare(UserInteraction& hub, Picture picture) {
  hub_ = &hub;
  strip_ = GetAbove<ScrollRect>(Inactive::kInclude);
  picture_ = std::move(picture);
  if (picture_) Get<RawImage>()->SetEnabled(false);
}

// Returns whether there was anything to load. The loader is taken out of picture_ before it is
// called, so a second call returns false and whatever the loader held is released.
bool StripItem::LoadPicture() {
  if (!picture_) return false;
  RawImage& image = *Get<RawImage>();
  const Ref<Texture> picture = std::exchange(picture_, nullptr)();
  const Rect visible = VisibleSquare(*picture);
  // A picture from a file stays whole and is only framed by its uv rectangle; any other is copied
  // down to its visible square and then shown in full.
  image.SetTexture(picture->IsFromFile() ? picture : Cut(*picture, visible));
  image.SetUvRect(picture->IsFromFile() ? visible : Rect{0, 0, 1, 1});
  image.SetEnabled(true);
  return true;
}

// A side of -1 gives a negative width, which mirrors the icon without a second picture.
void StripItem::ShowSize(float size) { Owner().SetLocalScale({side_ * size, size, 1}); }

void StripItem::Bounce(bool flips) {
  // Without flips the side always goes back to 1; with it, each call changes sides.
  side_ = flips && side_ > 0 ? -1.f : 1.f;
  StartRoutine(RunBounce(), "size");
}
Routine StripItem::RunBounce() {
  constexpr float kWay = 0.15f, kLarge = 1.3f;
  for (float t = 0; t < 2 * kWay; co_await NextFrame()) {
    t += Time::DeltaTime();
    // Rises in a straight line to 1.3 at 0.15 seconds and falls back to 1 at 0.3; halfway up, at
    // 0.075, it is 1.15.
    ShowSize(1 + (kLarge - 1) * std::max(0.f, 1 - std::abs(t - kWay) / kWay));
  }
  ShowSize(1);
}

// The icon is shrunk and not deactivated, so its OnFrame keeps running and can notice when to
// return. A bounce still under way has to stop first, or it would write its own size over this
// one.
void StripItem::Hide() {
  isHidden_ = true;
  StopRoutine("size");
  ShowSize(0.0001f);
}
void StripItem::ComeBack() {
  if (!std::exchange(isHidden_, false)) return;
  // An inactive icon cannot run the growing routine, so it gets its full size at once.
  if (IsActiveAndEnabled())
    StartRoutine(Grow(), "size");
  else
    ShowSize(1);
}
Routine StripItem::Grow() {
  constexpr float kTime = 0.15f;
  for (float t = 0; t < kTime; co_await NextFrame()) {
    t += Time::DeltaTime();
    ShowSize(std::max(0.01f, EaseInOut(Easing::kSine, Clamp01(t / kTime))));
  }
}

void StripItem::OnPointerDown(PointerEvent& event) {
  constexpr float kLong = 0.5f;
  wasTaken_ = false;
  // The event's values are copied because the call comes half a second after the event. Whatever
  // Hold answers then decides whether the later click or drag still counts.
  CallAfter(
      kLong,
      [this, finger = event.finger, position = event.position] {
        wasTaken_ = Hub().CanTake(finger) && Hold(finger, position);
      },
      "hold");
}
void StripItem::OnPointerUp(PointerEvent&) { CancelCalls("hold"); }
void StripItem::OnPointerClick(PointerEvent&) {
  if (!wasTaken_) Tap();
}

// A drag ends the wait for a long press. If the press has already taken something, scrolls_ stays
// false and the strip gets none of the movement.
void StripItem::OnBeginDrag(PointerEvent& event) {
  CancelCalls("hold");
  scrolls_ = false;
  if (wasTaken_) return;
  constexpr float kSteep = 0.47f;  // 65 degrees to either side of straight up
  Vector2 way = event.position - event.pressPosition;
  // Moving 100 across and 50 up takes the icon, as 50 > 47; 100 across and 40 up scrolls. If the
  // hub refuses, the same drag scrolls as well, so the finger is not left without effect.
  wasTaken_ =
      way.y > std::abs(way.x) * kSteep && Hub().CanTake(event.finger) && Take(event.finger, event.position);
  if (wasTaken_) return;
  scrolls_ = true;
  Hub().StripScrolls();
  strip_->OnBeginDrag(event);
}
void StripItem::OnDrag(PointerEvent& event) {
  if (scrolls_) strip_->OnDrag(event);
}
void StripItem::OnEndDrag(PointerEvent& event) {
  if (scrolls_) strip_->OnEndDrag(event);
}

// --- Stamps

void StampDrag::SetColor(const Color& color) { Get<Graphic>()->SetColor(color); }

void StampDrag::Tap() {
  Hub().PlayJump();
  Bounce(HasTwoSides(OwnerName()));
}

// The hub gets the side the icon shows now; Flip comes after, so it does not alter the stamp just
// taken.
bool StampDrag::Take(int finger, Vector2 position) {
  Hub().TakeStamp(OwnerName(), Get<RawImage>()->GetTexture(), IsFlipped(), finger, position);
  if (HasTwoSides(OwnerName())) Flip();
  Hide();
  return true;
}

void StampDrag::OnFrame() {
  if (IsHidden() && !Hub().IsStampInHand()) ComeBack();
}

// --- Pieces of a face

void FaceStampDrag::Tap() {
  Hub().PlayJump();
  Bounce(HasTwoSides(OwnerName()));
}

// A refusal returns before Flip and Hide, which leaves the icon as it was.
bool FaceStampDrag::Take(int finger, Vector2 position) {
  if (!Hub().TakeFacePart(OwnerName(), IsFlipped(), finger, position)) return false;
  if (HasTwoSides(OwnerName())) Flip();
  Hide();
  return true;
}

void FaceStampDrag::SetFull(bool full) {
  constexpr float kDim = 0.2f;
  // Comes before the early return, so a hidden icon returns even when its brightness does not
  // change.
  ComeBack();
  float alpha = full ? kDim : 1;
  if (std::exchange(alpha_, alpha) == alpha) return;
  if (IsActiveAndEnabled())
    StartRoutine(FadeTo(alpha), "fade");
  else
    Get<Graphic>()->SetColor(Color::White().WithAlpha(alpha));
}
Routine FaceStampDrag::FadeTo(float alpha) {
  Graphic& image = *Get<Graphic>();
  // Starting from the present alpha avoids a jump when a fade is turned round halfway.
  float from = image.GetColor().a;
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime() / 0.15f);
    image.SetColor(Color::White().WithAlpha(Lerp(from, alpha, EaseInOut(Easing::kSine, t))));
  }
}

// --- Colours

int ColorPicker::Arm() const { return Owner().SiblingIndex() / 3; }

void ColorPicker::Tap() { Hub().SelectColor(*this); }
// Choosing counts as taking, so the click that ends a long press does not choose again.
bool ColorPicker::Hold(int, Vector2) {
  Hub().SelectColor(*this);
  return true;
}

// An inactive swatch cannot animate. If chosen, it waits for OnEnable to show its mark; if not, it
// is put back at once.
void ColorPicker::SetChosen(bool chosen) {
  isChosen_ = chosen;
  if (IsActiveAndEnabled())
    StartRoutine(chosen ? ShowCheckMark() : ShrinkBack(), "size");
  else if (!chosen)
    PutBack();
}
void ColorPicker::PutBack() {
  Owner().FindChild("Check")->SetActive(false);
  Owner().SetLocalScale({1, 1, 1});
}
// Its strip may have gone before it was done.
void ColorPicker::OnEnable() {
  if (isChosen_) StartRoutine(ShowCheckMark(), "size");
}
void ColorPicker::OnDisable() {
  StripItem::OnDisable();
  // Finishes a shrinking that was cut short, so the swatch does not reappear too large.
  if (!isChosen_) PutBack();
}

Routine ColorPicker::ShowCheckMark() {
  Ref<SceneObject> mark = Owner().FindChild("Check");
  // Only nearly black colours get a white mark: 0.05 in each part sums to 0.15, below 0.2.
  bool dark = color_.r + color_.g + color_.b < 0.2f;
  mark->Get<Graphic>()->SetColor(dark ? Color::White() : Color(0.1f, 0.08f, 0.14f));
  mark->SetActive(true);
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime() / 0.25f);
    // The lower bound keeps the mark's scale from being exactly 0.
    mark->SetLocalScale(Vector3(1, 1, 1) * std::max(0.001f, EaseOut(Easing::kBack, t)));
    Owner().SetLocalScale(Vector3(1, 1, 1) * (1 + 0.12f * t));
  }
}
Routine ColorPicker::ShrinkBack() {
  Owner().FindChild("Check")->SetActive(false);
  // Shrinks from the size it has now, as the swatch may be let go before it has fully grown to
  // 1.12.
  Vector3 from = Owner().LocalScale();
  for (float t = 0; t < 1; co_await NextFrame()) {
    t = Clamp01(t + Time::DeltaTime() / 0.5f);
    Owner().SetLocalScale(Lerp(from, Vector3(1, 1, 1), EaseOut(Easing::kQuintic, t)));
  }
}

}  // namespace Facelet

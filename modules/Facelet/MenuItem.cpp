/*
 * Turns presses on a strip's item into a choice, a copy to carry or a scroll. taken_ tells who
 * gets the drag: the hub while it is set, otherwise the strip. It is set by a long press or at the
 * start of a drag, and LetGo ends it. Prepare must run first, since the handlers use hub_ and
 * strip_.
 */
#include "modules/Facelet/MenuItem.h"

#include <cmath>

#include "engine/core/Time.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/ScrollRect.h"
#include "modules/Facelet/UserInteraction.h"
#include "toolkit/pictures/Popup.h"

using namespace engine;

namespace Facelet {

void ShowWhole(RawImage& image, const Ref<Texture>& picture) {
  image.SetTexture(picture);
  // A picture 200 by 100 gives 2: the square then spans twice its height, from -0.5 to 1.5, and
  // the picture fills the middle half.
  float high = static_cast<float>(picture->Width()) / static_cast<float>(picture->Height());
  image.SetUvRect({0, (1 - high) / 2, 1, high});
}

void MenuItem::Prepare(UserInteraction& hub, Kind kind, const Ref<Texture>& picture, const Color& color) {
  hub_ = &hub;
  kind_ = kind;
  picture_ = picture;
  strip_ = GetAbove<ScrollRect>(Inactive::kInclude);
  if (picture) ShowWhole(*Get<RawImage>(), picture);
  SetColor(color);
}
void MenuItem::SetColor(const Color& color) {
  color_ = color;
  Get<Graphic>()->SetColor(color);
}
void MenuItem::SetChosen(bool chosen) {
  chosen_ = chosen;
  Ref<Pictures::Popup> check = GetBelow<Pictures::Popup>(Inactive::kInclude);
  check->Show(chosen);
  // Blue adds up to 1 and gets a white mark, yellow to 2 and gets a dark one.
  bool dark = color_.r + color_.g + color_.b < 1.2f;
  check->Get<Graphic>()->SetColor(dark ? Color::White() : Color(0.17f, 0.14f, 0.25f));
}
void MenuItem::SetFull(bool full) { Get<Graphic>()->SetColor(color_.WithAlpha(full ? 0.25f : 1)); }

void MenuItem::OnFrame() {
  bounce_ = std::max(0.f, bounce_ - Time::DeltaTime() / 0.3f);
  // After a tap bounce_ runs from 1 to 0 in 0.3 seconds, so the sine swells and sinks once.
  float size = taken_ ? 0.0001f : (chosen_ ? 1.12f : 1) + 0.3f * std::sin(bounce_ * 3.1416f);
  scale_ = Lerp(scale_, {flipped_ ? -size : size, size}, 20 * Time::DeltaTime());
  Owner().SetLocalScale({scale_.x, scale_.y, 1});
}

void MenuItem::OnPointerDown(PointerEvent& event) {
  constexpr float kLong = 0.5f;
  // Outlives taken_, so that the click ending a long press does not choose the item as well.
  wasHeld_ = false;
  CallAfter(
      kLong, [this, position = event.position] { wasHeld_ = taken_ = hub_->TakeFrom(*this, position); },
      "hold");
}
void MenuItem::OnPointerUp(PointerEvent& event) {
  CancelCalls("hold");
  // When a drag is under way OnEndDrag lets go instead, so the hub is told to drop once.
  if (taken_ && !event.dragging) LetGo();
}
void MenuItem::LetGo() {
  taken_ = false;
  hub_->Drop();
}

void MenuItem::OnPointerClick(PointerEvent&) {
  if (wasHeld_) return;
  bounce_ = 1;
  hub_->Choose(*this);
}

void MenuItem::OnBeginDrag(PointerEvent& event) {
  CancelCalls("hold");
  if (taken_) return;
  hub_->CloseColorWheel();
  constexpr float kSteep = 0.47f;  // 65 degrees to either side of straight up
  Vector2 way = event.position - event.pressPosition;
  // 100 across and 50 up is a pull, since 50 is more than 47; 40 up scrolls. So does a pull the
  // hub refuses.
  bool pulled = way.y > std::abs(way.x) * kSteep;
  taken_ = pulled && hub_->TakeFrom(*this, event.position);
  if (!taken_) strip_->OnBeginDrag(event);
}
void MenuItem::OnDrag(PointerEvent& event) { taken_ ? hub_->Carry(event.position) : strip_->OnDrag(event); }
void MenuItem::OnEndDrag(PointerEvent& event) { taken_ ? LetGo() : strip_->OnEndDrag(event); }

}  // namespace Facelet

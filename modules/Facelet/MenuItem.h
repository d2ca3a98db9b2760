#pragma once
// A colour, a stamp or a piece of a face in a strip. A tap chooses or turns it, a pull upwards or a finger
// that rests on it takes a copy, and any other drag scrolls the strip.
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace engine {
class RawImage;
class ScrollRect;
}  // namespace engine

namespace Facelet {

class UserInteraction;

// In a square, and not stretched.
void ShowWhole(engine::RawImage& image, const engine::Ref<engine::Texture>& picture);

class MenuItem : public engine::Component,
                 public engine::IPointerDownHandler,
                 public engine::IPointerUpHandler,
                 public engine::IPointerClickHandler,
                 public engine::IBeginDragHandler,
                 public engine::IDragHandler,
                 public engine::IEndDragHandler {
 public:
  enum Kind { kPaint, kStamp, kFacePart };
  void Prepare(UserInteraction& hub, Kind kind, const engine::Ref<engine::Texture>& picture,
               const engine::Color& color);
  Kind GetKind() const { return kind_; }
  const engine::Ref<engine::Texture>& Picture() const { return picture_; }
  const engine::Color& GetColor() const { return color_; }
  void SetColor(const engine::Color& color);
  bool Flipped() const { return flipped_; }
  void Flip() { flipped_ = !flipped_; }
  void SetChosen(bool chosen);
  bool IsChosen() const { return chosen_; }
  void SetFull(bool full);  // there are enough of these on the face

  void OnFrame() override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerClick(engine::PointerEvent& event) override;
  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;

 private:
  void LetGo();
  engine::Ref<UserInteraction> hub_;
  engine::Ref<engine::ScrollRect> strip_;
  engine::Ref<engine::Texture> picture_;
  engine::Color color_;
  Kind kind_ = kPaint;
  engine::Vector2 scale_{1, 1};
  float bounce_ = 0;
  bool flipped_ = false, chosen_ = false, taken_ = false, wasHeld_ = false;
};

}  // namespace Facelet

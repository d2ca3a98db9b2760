#pragma once
// Something in a strip. A tap means it; a pull upwards or a finger that rests on it takes a copy, and any
// other drag scrolls the strip.
#include <functional>

#include "engine/render/Texture.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace engine {
class ScrollRect;
}

namespace Facelet {

class UserInteraction;

class StripItem : public engine::Component,
                  public engine::IPointerDownHandler,
                  public engine::IPointerUpHandler,
                  public engine::IPointerClickHandler,
                  public engine::IBeginDragHandler,
                  public engine::IDragHandler,
                  public engine::IEndDragHandler {
 public:
  using Picture = std::function<engine::Ref<engine::Texture>()>;
  void Prepare(UserInteraction& hub, Picture picture = {});
  bool LoadPicture();  // false when there was nothing to do
  void OnDisable() override { CancelCalls("hold"); }
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnPointerClick(engine::PointerEvent& event) override;
  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;

 protected:
  virtual void Tap() = 0;
  // A pull upwards takes it, and so does a finger that rests on it. False: it can't be had now.
  virtual bool Take(int finger, engine::Vector2 position) = 0;
  virtual bool Hold(int finger, engine::Vector2 position) { return Take(finger, position); }
  UserInteraction& Hub() const { return *hub_; }

  // Eyes and the like have a left and a right side.
  void Bounce(bool flips);
  void Flip() { side_ = -side_; }
  bool IsFlipped() const { return side_ < 0; }
  void Hide();  // while its copy is in hand
  void ComeBack();
  bool IsHidden() const { return isHidden_; }

 private:
  engine::Routine RunBounce();
  engine::Routine Grow();
  void ShowSize(float size);
  engine::Ref<UserInteraction> hub_;
  engine::Ref<engine::ScrollRect> strip_;
  Picture picture_;  // until it is loaded
  float side_ = 1;
  bool isHidden_ = false, wasTaken_ = false, scrolls_ = false;
};

class StampDrag : public StripItem {
 public:
  void OnFrame() override;
  void SetColor(const engine::Color& color);

 protected:
  void Tap() override;
  bool Take(int finger, engine::Vector2 position) override;
};

class FaceStampDrag : public StripItem {
 public:
  void SetFull(bool full);  // there are enough of these on the face

 protected:
  void Tap() override;
  bool Take(int finger, engine::Vector2 position) override;

 private:
  engine::Routine FadeTo(float alpha);
  float alpha_ = 1;
};

// A colour to paint with.
class ColorPicker : public StripItem {
 public:
  void OnEnable() override;
  void OnDisable() override;
  void SetChosen(bool chosen);
  void SetColor(const engine::Color& color) { color_ = color; }
  const engine::Color& GetColor() const { return color_; }
  int Arm() const;  // its column in the strip

 protected:
  void Tap() override;
  bool Take(int, engine::Vector2) override { return false; }
  bool Hold(int, engine::Vector2) override;

 private:
  engine::Routine ShowCheckMark();
  engine::Routine ShrinkBack();
  void PutBack();
  engine::Color color_;
  bool isChosen_ = false;
};

// Those that come in a left and a right version.
bool HasTwoSides(const std::string& name);

}  // namespace Facelet

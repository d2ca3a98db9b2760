#pragma once
// The stamps' colours: a fan of arms about a button at the screen's edge. Dragged up or down it turns, and a
// tap on a colour chooses it.
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace Facelet {

// There are more arms than the circle has room for. Those that are too many wait on top of each other, out of
// sight.
struct WheelTurn {
  static constexpr int kArms = 20;
  static constexpr float kFolded = 90;
  float rotation = 180;  // from 0 to 600: 30 degrees an arm
  bool IsHidden(int arm) const;
  float AngleOf(int arm) const;  // from 0 to 360, counter-clockwise from straight up
  void BringOut(int arm);        // to 270 degrees, towards the middle of the screen
  void Turn(float degrees);
};

class ColorSelectWheelMain : public engine::Component,
                             public engine::IPointerClickHandler,
                             public engine::IBeginDragHandler,
                             public engine::IDragHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnFrame() override;
  void OnDisable() override;

  // Three for each arm, from the middle outwards.
  void Fill(const std::vector<engine::Color>& colors, int selectedArm);
  engine::Event<engine::Color> didSelect;
  bool IsOpen() const { return isOpen_; }
  void Open();
  void Close();  // neither does anything while the arms are on their way

  void OnPointerClick(engine::PointerEvent& event) override;
  void OnBeginDrag(engine::PointerEvent&) override {}
  void OnDrag(engine::PointerEvent& event) override;

 private:
  struct Arm {
    engine::Ref<engine::SceneObject> object;
    float angle = WheelTurn::kFolded;
  };
  void Move(bool open, const engine::Ref<engine::AudioClip>& sound);
  void MoveArms(float degrees);
  void Spin(float frames);
  void Show(Arm& arm, float angle);
  engine::Ref<engine::SceneObject> arm;
  engine::Ref<engine::AudioClip> openClip, closeClip, selectClip;
  std::vector<engine::Ref<engine::AudioClip>> rotateClips;
  std::vector<engine::Color> colors_;
  std::vector<Arm> arms_;
  WheelTurn turn_;
  int selectedArm_ = 0;
  float rotateSpeed_ = 0, untilSound_ = 0;  // degrees of a frame; degrees
  bool isOpen_ = false, isMoving_ = false;
};

}  // namespace Facelet

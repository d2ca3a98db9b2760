#pragma once
// The controls of a world: solid things in front of a camera of their own. A collider in their template says
// how large they are; it is gone afterwards, since the controller asks them on the screen whether they were
// hit.
#include <array>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "modules/Drivlo/touch/VirtualTouch.h"

namespace engine {
class Animation;
class AudioSource;
class Camera;
}  // namespace engine

namespace Drivlo {

class QVGUIController;
class QVShelfItem;

class QVGUIElement : public engine::Component {
 public:
  enum class ScreenAlignment { TopLeft = 0, TopRight = 1, BottomLeft = 2, BottomRight = 3 };

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void UpdateScreenPosFromWorld();  // after something has moved it
  void RestoreAnim();

  float sizeXWorld = 0, onScreenRadiusSqr = 0;  // 0: it isn't round
  engine::Vector3 onScreenSize, onScreenPos;    // half its size, and its middle; pixels
  int MyTouchIndex = -1;                        // the finger that holds it

 protected:
  bool IsHit(const engine::Vector3& touch, bool withBorder) const;
  engine::Ref<QVGUIController> controller;
  engine::Ref<engine::Camera> guiCamera;
  engine::Ref<engine::Animation> MyAnimationComponent;
  bool waitingForRelease = false;

 private:
  bool SetInitialScreenSizeAndPosition();
  void PutIntoCorner();
  ScreenAlignment ScreenEdge = ScreenAlignment::TopLeft;
  engine::Vector3 elementPosition;  // from its corner, for a screen 768 pixels high; z: farther away
  engine::Vector3 inWorldOffset_;
  bool overrideInitialPosition = false, extraRadiusTouchScale = true;
  float RefScale = 1;
};

// A button. What it does begins when it is let go, and goes on when it has sprung back.
class QVGUITappable final : public QVGUIElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnEnable() override;
  void OnDisable() override;
  void TapButton(const VirtualTouch& inputTouch, int& curTouchIndex);
  void LetGo();  // it wasn't tapped
  void RestoreButtonAnimState();

 private:
  void Play(const std::string& clip);
  void Release();
  engine::Routine DeferredControllerNotify(float waitTime);
  std::string pressAnimationName, releaseAnimationName, cancelAnimationName, appearAnimationName;
  bool dontPlaySound = false, buttonIsBusy_ = false;
};

// The row of toys follows the finger, and rolls on when that lets go.
class QVGUIScrollable final : public QVGUIElement {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;
  bool OnScroll(const VirtualTouch& inputTouch);  // whether that finger scrolls it
  void StopScrolling();

  std::vector<engine::Ref<QVShelfItem>> items;
  bool isScrolling = false;

 private:
  float WorldX(float pixels) const;
  void MoveTo(float x);
  void Remember(float move);
  engine::Ref<engine::SceneObject> ScrollableItemsBase;
  engine::Vector2 ScrollLimits;  // the highest x of the row, and the lowest
  float startPosXSelf_ = 0, startPosXFinger_ = 0, prevXPos_ = 0;
  float myVelocity_ = 0, myFriction = 4, magicNumber = 2.35f;
  std::array<float, 5> moves_{};
  int movesAmount_ = 0, movesIndex_ = 0;
  engine::Ref<engine::AudioSource> MyAudio;
};

// A box that comes up when its object is announced, and goes down again; or the other way round.
class QVPopUp : public engine::Component {
 public:
  void OnEnable() override;
  void OnDisable() override;

 protected:
  virtual bool IsUpWhenActivated() const { return true; }

 private:
  void OnActivated(engine::SceneObject* object) { Pop(object, IsUpWhenActivated()); }
  void OnDeactivated(engine::SceneObject* object) { Pop(object, !IsUpWhenActivated()); }
  void Pop(const engine::SceneObject* object, bool up);
};
class QVPopDown final : public QVPopUp {
  bool IsUpWhenActivated() const override { return false; }
};

}  // namespace Drivlo

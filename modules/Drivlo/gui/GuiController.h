/*
 * Declares the component that routes touches in a world and moves its controls on and off the
 * screen. A button reports twice, to PreTappableTap and then to OnTappableTap, and both find out
 * which button it was by comparing addresses. They switch the modes of QVEditor, start the shelf
 * clips and leave it to timed routines to show the next set of buttons. menuShowing,
 * bDeleteCountDown_ and displayState_ carry the state between these steps.
 */
#pragma once
// Who gets the finger in a world: a button, the shelf, the thing below it, or the ground that is pulled
// along. It also shows what can be done just now: the buttons for driving, those of the editor with the
// shelf, and the bomb.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "modules/Drivlo/gui/GuiElement.h"
#include "toolkit/visit/Visit.h"

namespace engine {
class ParticleSystem;
}

namespace Drivlo {

class QVDraggable;
class QVMainCamera;
class QVShelfItem;

class QVGUIController final : public engine::Component {
 public:
  // LeaveForMenu sets Leaving before it starts the fade; OnFaded treats the other two alike.
  enum class DisplayState { Loading = 0, Entering = 1, Leaving = 2 };
  // QVGUIElement::OnCreate divides the real height by it: a screen 1536 pixels high gives 2, so a
  // control set 20 from its corner stands 40 pixels away.
  static constexpr float RefScreenHeight = 768;          // for which sizes are given
  static inline Toolkit::PerVisit<int> curTapIndex{-1};  // the finger that a button has
  static float ScreenSizeMultiplier();                   // inches would be pixels times this

  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

  void FinishSwitchToEditMode();
  void PreTappableTap(const QVGUITappable& tappable);  // it was let go
  void OnTappableTap(const QVGUITappable& tappable);   // it has sprung back
  engine::Vector3 ClampMousePositionWithinScreenBoundaries(engine::Vector3 position,
                                                           float borderFraction) const;
  engine::Vector3 ClampMousePositionWithinUsableScreenBoundaries(engine::Vector3 position,
                                                                 float borderFraction) const;
  void reenableAllOtherObjectsAfterDrag() { isPanning_ = false; }
  // The touch is ignored; only currentQVD changes.
  void ForceNewDrag(const engine::Ref<QVDraggable>& d, const VirtualTouch&) { currentQVD = d; }

  // AnimateShelf and AnimateSpecialAway don't touch it, their callers do, and as the movement
  // starts: it tells where the shelf is going, not where it is.
  bool menuShowing = false;  // the shelf
  float shelfDragLimitOffset = 0, zoomScaleLevel = 1;
  engine::Ref<QVDraggable> currentQVD;

 private:
  using Button = engine::Ref<QVGUITappable>;
  using Object = engine::Ref<engine::SceneObject>;
  using Mover = engine::Ref<engine::Animation>;

  // GuiController.cpp: fingers
  void ChooseCar();
  void FindControls();
  void SettleFrameRate();
  bool ReadPointer();
  void LetGoOfAll();
  void GoBack();
  std::vector<Button> Buttons() const;
  void TapButtons();
  void ScrollShelf();
  void PickFromShelf();
  void HandleObjects();
  void LongPress();
  void DeleteUnderFinger();
  engine::Ref<QVDraggable> Pick();
  engine::Ref<QVDraggable> PickSmall(const engine::Ray& ray, const engine::Vector3& near) const;
  void OnDrag(const VirtualTouch& touch);
  void Gestures();
  void OnPinch(float delta);
  void OnTwist(float rotation);
  void SaveSoon();

  // GuiStage.cpp: what is shown
  static void Show(const Button& button, bool shown);
  void LeaveEditMode();
  void LeaveForMenu();
  void ToggleDeleteMode();
  void SetTrashCanOpen(bool open);
  void ShutOffDelete();
  void AnimateShelf(bool reverse, bool defaultAnim, bool baseButtonsChange);
  void AnimateSpecialAway(bool baseButtonsChange);
  void Start(const Mover& mover, const char* clip, bool reverse);
  float ShelfSeconds() const;
  engine::Routine ShelfSettle(float wait);
  engine::Routine ShowEditButtons(float wait);
  engine::Routine ShowDriveButtons(float wait);
  engine::Routine CountDown();
  engine::Routine OpenShelfAfterExplosion();
  engine::Routine ResetBomb();
  void OnFaded();

  Button driveEditToggleButton_, viewToggleButton, shelfToggleButton_, deleteButton_, bombButton_,
      goHomeButton_, goBackButton_, restoreButton_;
  engine::Ref<QVGUIScrollable> shelfScrollable_;
  // BombParticle carries the particles and the sound of the explosion; the fuse sounds from
  // bombButton_ itself.
  Object trashCanClosed, trashCanOpen, carOne, carTwo, BombParticle;
  Mover ShelfBackgroundAnim, ShelfItemsAnim, ShelfToggleButtonAnim, ShelfArrowAnim;
  engine::Ref<QVMainCamera> mainCam_;

  VirtualTouch curTouch_;
  int touchCount_ = 0;
  engine::Vector2 lastSpan_;

  bool waitingForShelfDecision_ = false, isPanning_ = false, resetPanPos_ = false;
  engine::Vector3 previousPanPosition_, startPanPosition_;
  float panMultiplier = 131, twistMultiplier = 2;
  // The squared threshold starts as 10 * 10 = 100, so that a squared distance can be held against
  // it without a root.
  float longPressDelay = 0.1f, longDragThreshold = 10, longDragThresholdSqr_ = 100, dragSphereSize = 15,
        screenSizeMultiplier_ = 0, RefScale = 1;
  double touchTime_ = 0;
  bool bMovedFingerTooMuch_ = true;

  bool isScrolling_ = false, tookFromShelf_ = false;
  engine::Ref<QVShelfItem> curShelfItem_;
  engine::Vector3 itemPickStartPos_;
  double itemPickStartTime_ = 0;

  // True from the lighting of the bomb until it explodes or ShutOffDelete is called; a tap on the
  // bomb meanwhile puts the fuse out.
  bool bDeleteCountDown_ = false;
  DisplayState displayState_ = DisplayState::Loading;
  float frames_[5] = {};
  int framesAmount_ = 0, framesIndex_ = 0;
  float prevAvgFramerate_ = 0;
};

}  // namespace Drivlo

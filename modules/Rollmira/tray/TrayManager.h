#pragma once
// The strip at the lower edge of the screen that carries food from station to station: plates, or bottles, a
// trash can, and a button that sweeps up all that lies at the station. It has cameras of its own, so there
// are places on the screen, on the tray and at the station.
#include "engine/physics3d/Colliders3D.h"
#include "modules/Rollmira/sounds/TrayAudioController.h"
#include "modules/Rollmira/tray/SubTray.h"
#include "modules/Rollmira/tray/ThrowIntoTrayButton.h"
#include "modules/Rollmira/tray/TrayTrashCan.h"

namespace Rollmira {

class TrayManager : public Toolkit::MasterBehaviour {
 public:
  template <class T>
  using Ref = engine::Ref<T>;
  using Vector2 = engine::Vector2;
  using Vector3 = engine::Vector3;
  using Quaternion = engine::Quaternion;
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;
  void LateSetup() override;
  void Tick() override;
  void LateTick() override;

  // --- Open and closed
  void Open(bool animateTransition, bool ignoreIfRecentlyChanged);
  void Close(bool animateTransition, bool ignoreIfRecentlyChanged);
  void Toggle();
  void ShowTrayButton(bool show);
  bool IsOpen() const { return isOpen_; }
  bool IsVisible() const { return isVisible_; }
  bool IsAnimating() const { return animationTime_ >= 0; }
  float GetTrayOpenAmount() const { return openAmount_; }
  bool HasFood() const;
  void FocusMostLeftUsedPlate() { isFocusingLeftMostUsedPlate_ = true; }

  // --- What it shows
  void OpenPlatesTray();
  void ToggleTrayType();
  void SwitchDepth();
  void SetTrashModeActive(bool active);
  void ToggleTrashModeActive() { SetTrashModeActive(!trashModeActive_); }
  bool IsTrashModeActive() const { return trashModeActive_; }

  // --- Places. Layer -1: the plates when they show, else the tray itself.
  const engine::Camera& GetTrayCamera(int layer) const;
  Vector3 ScreenPosToTrayPos(Vector2 screen, int layer) const;
  Vector3 ScenePosToTrayPos(const Vector3& world, int layer) const;
  Vector3 TrayPosToScenePos(const Vector3& trayPos, int layer, float offset = 0) const;
  Quaternion TrayRotToSceneRot(const Quaternion& trayRot, int layer) const;
  bool IsScreenPositionOverTray(Vector2 screen, float minDistFactor, float minDist) const;
  bool IsTrayFoodOverTray(const TrayFood& food, float minDist) const;
  float GetOverlayDepth() const { return trayTrashCan->GetTopDepthToRenderOverFood() - 1; }

  // --- Food. A filter of plates has a bit for each type; -1: all.
  Ref<TrayPlate> GetTrayPlate(int index) const;
  Ref<TrayPlate> GetLastMovingPlate() const { return GetTrayPlate(static_cast<int>(plates_.size()) - 2); }
  Ref<TrayPlate> GetClosestPlate(const Vector3& position, float minDist,
                                 const FoodBlueprint* blueprint = nullptr,
                                 bool prioritizeEmptyPlateOverCloseness = false,
                                 int plateTypeFilter = -1) const;
  Ref<TrayPlate> GetFullestPlate(TrayPlateType type) const;
  Ref<TrayFood> ScreenPosToTrayFood(Vector2 screen) const;
  Ref<FoodInstance> TouchToFoodInstance(STTouch& touch);
  // All of these say whether it went into the trash.
  bool DropFoodOnNearestPlate(TrayFood& food, bool prioritizeSameBlueprint, bool prioritizeEmptyPlate,
                              int filter);
  bool DropFoodOnNearestPlate(TrayFood& food, const STTouch& touch, bool prioritizeSameBlueprint,
                              bool prioritizeEmptyPlate, int filter);
  bool DropFoodOnNearestPlate(TrayFood& food, const Vector3& position, bool prioritizeSameBlueprint,
                              bool prioritizeEmptyPlate, int filter);
  bool DropFoodOnTrayPlate(TrayFood& food, Ref<TrayPlate> plate);
  void DropFoodOnOriginalPlate(TrayFood& food);
  void TapFood(TrayFood& food, STTouch* touch);
  bool TryToPassTrayFoodToScene(TrayFood& food, STTouch& touch);
  void MoveToOverlayLayer(TrayFood& food, bool opensPlatesTray);
  void MoveToPlatesLayer(TrayFood& food);

  Ref<engine::Camera> trayCamera, trayBackgroundCamera;
  Ref<engine::SceneObject> fakeTransform, trayPlatesGroup;
  Ref<TrayAudioController> audioController;
  Ref<TrayTrashCan> trayTrashCan;
  PlatesTray platesTray;
  CondimentsTray condimentsTray;
  TrayFlap trayFlap;

 private:
  void OnTouch(const Toolkit::TouchList& touches);
  void TouchButtons(STTouch& touch);
  void TouchSwipe();
  void OnTouchEnd(STTouch& touch);
  void OnStationSelect();
  void StartSlide(const char* curve, float target, bool animate);
  void AnimateButton(const char* clip, bool animate) const;
  void TickSlide();
  void TickScrolling();
  void ScrollFreely();
  void ScrollWithTouch();
  void JudgeTouch();
  void TickSideDrag();
  void TickHovering();
  void HoverOver(STTouch* touch, const Ref<TrayFood>& food);
  void PlaceSides();
  void TickMagicButton();
  float VisibleWidth() const;
  float LeftEnd() const;
  void MoveTo(TrayFood& food, int layer);

  Ref<Toolkit::UiAnimationCurveButton> trayButton, traySwitcherButton;
  Ref<ThrowIntoTrayButton> throwIntoTrayButton;
  Ref<engine::BoxCollider3D> touchCollider;
  std::vector<Ref<TrayPlate>> plates_;  // from the right; the last one is the trash can
  bool isOpen_ = false, isVisible_ = false, isTrayButtonVisible_ = true, trashModeActive_ = false;
  float lastChangedTime_ = -1, lastTouchTime_ = -10, lastReactionTime_ = -1;
  // The slide, and how the main camera gives way.
  const Toolkit::Vector3AnimationCurve* animationCurve_ = nullptr;
  float animationTime_ = -1, animationStart_ = 0, animationEnd_ = 0, openAmount_ = 0, closePosition_ = 0;
  Vector3 mainCameraHome_;
  Quaternion mainCameraHomeRotation_;
  // The row of plates.
  Ref<STTouch> draggingTouch_, swipeCandidate_;
  bool isWaitingToDecide_ = false, isFocusingLeftMostUsedPlate_ = false, isFocusingLastFoodPiece_ = false;
  Ref<TrayPlate> lastDropPlate_;
  Vector3 cameraPosition_;
  float draggingTarget_ = 0, draggingSpeed_ = 0, releaseSpeed_ = 0, sideSpeed_ = 0, sideTime_ = 0;
  Vector2 draggingBounds_;
  float buttonOffset_ = 0, trashOffset_ = 0.25f, placedWidth_ = 0;
  bool isMagicButtonShown_ = false;
};

}  // namespace Rollmira

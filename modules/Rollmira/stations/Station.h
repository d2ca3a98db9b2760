#pragma once
// A work place. The main ones stand side by side, and the view slides from one to the next; the others are
// entered from the counter. What a station allows, and how food moves there, is content.
#include "engine/physics2d/Collider2D.h"
#include "engine/physics3d/Colliders3D.h"
#include "modules/Rollmira/stations/StationType.h"
#include "toolkit/loop/MasterBehaviour.h"
#include "toolkit/sound/SABase.h"
#include "toolkit/touch/STTouch.h"

namespace Rollmira {

class Condiment;
class Food;
class FoodInstance;
class SceneFood;
class StationGroup;
class StationManager;
class ToolGUI;
enum class ToolType;

// Where the main camera stands for a station, and what it would see from there.
struct StationCameraConfiguration {
  engine::Ref<engine::SceneObject> cameraTransform;
  // As deep as `depthPos`.
  engine::Vector3 StationViewportToWorldPoint(engine::Vector2 viewportPos,
                                              const engine::Vector3& depthPos) const;
  engine::Vector3 WorldToScreenPoint(const engine::Vector3& worldPoint) const;
  void Fields(engine::FieldVisitor& f) { f("cameraTransform", cameraTransform); }
};

class Station : public Toolkit::MasterBehaviour {
 public:
  using Vector3 = engine::Vector3;
  using Place = engine::Ref<engine::SceneObject>;
  using STTouch = Toolkit::STTouch;
  void Fields(engine::FieldVisitor& f) override;
  void Init() override;
  void Setup() override;

  // --- What others override
  virtual void OnStationEnable();
  virtual void OnStationStart();   // the view rests here
  virtual void OnStationUpdate();  // every frame while it does
  virtual void OnStationEnd();     // it moves away, or the restaurant is left
  virtual void OnStationDisable();
  virtual void OnStationTransitionIn() {}
  virtual void OnStationTransitionOut() {}
  virtual void OnMoveSceneFoodToTray() {}
  virtual void OnFoodRemovedFromScene(SceneFood&) {}
  virtual void OnFinnishFoodLerp(SceneFood&) {}
  virtual void OnFoodCreate(Food&) {}
  virtual void OnCondimentParticleCollision(Condiment&, const Vector3& /*position*/) {}
  virtual void OnCondimentParticleEnter(Condiment&, const Vector3& /*position*/) {}
  // Another food in place of one that it holds; none.
  virtual engine::Ref<FoodInstance> TryGettingDraggedFood(FoodInstance&) { return nullptr; }
  virtual bool InterceptTouch(const STTouch&) { return false; }  // true: it isn't for food
  virtual void SelectToolGUI(ToolGUI& toolGUI, STTouch* touch);
  virtual void ReleaseToolGUI(ToolGUI& toolGUI, STTouch* touch);

  // The button under the ray is pressed; false when there is none.
  bool SelectToolFromTouchRay(const engine::Ray& ray, STTouch& touch, bool& decreaseSensitivityToStartDrag);
  void ReleaseToolFromTouchRay(const engine::Ray& ray, STTouch& touch);
  std::vector<engine::Ref<ToolGUI>> GetToolGUIsWithToolTypeInArray(const std::vector<ToolType>& types) const;

  engine::SceneObject& GetTargetTransform() const;  // of the view
  engine::SceneObject& GetFoodSpawnTransform() const;
  engine::Plane GetFoodSpawnPlane(float offset = 0) const;
  bool IsFlipped() const { return gravity.y > -0.01f; }  // its table lies: seen from above
  bool HasVerticalView() const { return gravity.y != 0; }
  bool IsStarted() const { return stationStarted_; }

  int arrayIndex = -1;
  StationGroup* stationGroup = nullptr;
  StationType type = StationType::None;
  StationSetupType setupType = StationSetupType::MainStation;
  engine::Ref<engine::BoxCollider3D> touchCollider;  // where a finger may start to slide the view
  engine::Ref<ToolGUI> selectedToolGUI;
  engine::Ref<Toolkit::SAEffect> stationIntroSound;
  bool toolSelectionOnStationEntry = true;
  bool isInterestedInCollisionsWithNonFoods = false;
  std::vector<engine::Ref<engine::Collider3D>> particleColliders;  // that tell of condiments
  StationNavigationButtonType leftNavigationButton = StationNavigationButtonType::None,
                              rightNavigationButton = StationNavigationButtonType::None;
  bool showTrayButton = true, spawningFoodFromTrayClosesTray = false, moveFoodBetweenStations = false,
       foodCanChangeStation = true, foodCanBeSpawned = true;
  Vector3 openTrayOffset, openTrayRotation;  // of the view, while the tray is open
  Place cameraSetup;
  StationCameraConfiguration cameraConfiguration;
  bool applyInteractionSettings = false;
  float grabFoodRadius = 0.2f;
  engine::Vector2 movementLimits{-1, 1};  // how far a finger may move the view beside it
  int sceneFoodCountLimit = -1;
  float sceneFoodAreaLimit = -1;
  Place physicsPlaneTransform;  // food moves across its forward axis
  Vector3 gravity{0, -9.81f, 0};
  float linearDrag = 0, angularDrag = 0.05f;
  bool depthFakePhysicsEnabled = false;
  engine::Ref<engine::SceneObject> foodDraggerPrefab;
  Place foodSpawnTransform;
  bool createPhysicalFoodLimit = false;
  bool enableeHeatDissipation = true, enableHeatSteam = true, enableHeatBubles = true;

 protected:
  const std::vector<engine::Ref<ToolGUI>>& ToolGUIs() const { return toolGUIs_; }
  engine::Ref<StationManager> stationManager_;

 private:
  engine::Ref<ToolGUI> ToolGUIUnder(const engine::Ray& ray) const;
  void CreateWalls();
  std::vector<engine::Ref<ToolGUI>> toolGUIs_;
  std::vector<engine::Ref<engine::Collider2D>> sideColliders_;
  bool stationVisited_ = false, stationStarted_ = false;
};

// Stations that are there together.
class StationGroup {
 public:
  void Fields(engine::FieldVisitor& f);
  void SetStations(std::vector<engine::Ref<Station>> list);
  void SetEnabled(bool enabled, StationType type);
  bool Has(StationType type) const;

  std::vector<engine::Ref<Station>> stations;
  bool navigationBarEnabled = true, showBackButton = false;
  bool moveFoodToTemporalTrayPlates = false;  // when the child goes there
  bool matchStation = false;                  // only the selected one is shown

 private:
  bool isEnabled_ = true;
};

}  // namespace Rollmira

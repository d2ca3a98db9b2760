/*
 * Runs a work place from its preparation to the moment the view leaves it, and converts points as
 * its camera would see them. Init fills in missing transforms and Setup gathers the tool buttons;
 * start, update and end are then passed on to those buttons. Touches reach a button by a ray,
 * through SelectToolGUI and ReleaseToolGUI. StationGroup switches stations on and off together, or
 * shows just the one of a given type.
 */
#include "modules/Rollmira/stations/Station.h"

#include <algorithm>
#include <cmath>

#include "engine/physics2d/Colliders2D.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/render/Camera.h"
#include "modules/Rollmira/cameras/CameraManager.h"
#include "modules/Rollmira/food/FoodManager.h"
#include "modules/Rollmira/fridge/Fridge.h"
#include "modules/Rollmira/game/Game.h"
#include "modules/Rollmira/game/Layer.h"
#include "modules/Rollmira/game/Tracking.h"
#include "modules/Rollmira/game/Utils.h"
#include "modules/Rollmira/plating/PlatingStation.h"
#include "modules/Rollmira/stations/StationManager.h"
#include "modules/Rollmira/tools/ToolGUI.h"
#include "toolkit/sound/AudioManager.h"

using namespace engine;

namespace Rollmira {

// --- The camera

static Matrix4 ViewFrom(const SceneObject& place) {
  // The scale is set to 1, so that a scaled transform doesn't distort the view.
  Matrix4 view = Matrix4::Compose(place.Position(), place.Rotation(), {1, 1, 1}).Inverse();
  // Turns the depth axis round: a point 5 ahead along the place's own z axis gets -5, as the
  // projection expects.
  for (int column = 0; column < 4; ++column) view.At(2, column) *= -1;
  return view;
}

Vector3 StationCameraConfiguration::StationViewportToWorldPoint(Vector2 viewportPos,
                                                                const Vector3& depthPos) const {
  // Borrows the main camera: it is moved to the station's place, asked, and put back. Its position
  // and rotation are saved first and must be restored on every way out, or the visible view would
  // jump.
  SceneObject& view = TheGame().cameraManager->mainCamera->Owner();
  Vector3 place = view.Position();
  Quaternion turn = view.Rotation();
  view.SetPosition(cameraTransform->Position());
  view.SetRotation(cameraTransform->Rotation());
  // Measured along the view direction and only after the camera has moved. For a camera at the
  // origin that looks along z, the point (3, 0, 10) is 10 deep, not its straight distance of about
  // 10.4.
  float depth = Dot(depthPos - view.Position(), view.Forward());
  Vector3 point = TheGame().cameraManager->mainCamera->ViewportToWorld({viewportPos.x, viewportPos.y, depth});
  view.SetPosition(place);
  view.SetRotation(turn);
  return point;
}

Vector3 StationCameraConfiguration::WorldToScreenPoint(const Vector3& worldPoint) const {
  const Camera& camera = *TheGame().cameraManager->mainCamera;
  // Works from a matrix of its own, so unlike the method above it leaves the camera where it is.
  Matrix4 view = ViewFrom(*cameraTransform);
  Vector3 clip = (camera.ProjectionMatrix() * view).Project(worldPoint);
  // Maps -1 to 1 onto pixels: on a screen 1000 wide, x of 0 becomes 500 and x of 1 becomes 1000.
  // The z stays the projected depth, not a distance in the world.
  return {(clip.x + 1) / 2 * static_cast<float>(camera.PixelWidth()),
          (clip.y + 1) / 2 * static_cast<float>(camera.PixelHeight()), clip.z};
}

// --- The station

void Station::Fields(FieldVisitor& f) {
  f("type", type), f("setupType", setupType), f("touchCollider", touchCollider);
  f("selectedToolGUI", selectedToolGUI), f("stationIntroSound", stationIntroSound);
  f("toolSelectionOnStationEntry", toolSelectionOnStationEntry);
  f("isInterestedInCollisionsWithNonFoods", isInterestedInCollisionsWithNonFoods);
  f("particleColliders", particleColliders), f("leftNavigationButton", leftNavigationButton);
  f("rightNavigationButton", rightNavigationButton), f("showTrayButton", showTrayButton);
  f("spawningFoodFromTrayClosesTray", spawningFoodFromTrayClosesTray);
  f("moveFoodBetweenStations", moveFoodBetweenStations), f("foodCanChangeStation", foodCanChangeStation);
  f("foodCanBeSpawned", foodCanBeSpawned), f("openTrayOffset", openTrayOffset);
  f("openTrayRotation", openTrayRotation), f("cameraSetup", cameraSetup);
  f("cameraConfiguration", cameraConfiguration), f("applyInteractionSettings", applyInteractionSettings);
  f("grabFoodRadius", grabFoodRadius), f("movementLimits", movementLimits);
  f("sceneFoodCountLimit", sceneFoodCountLimit), f("sceneFoodAreaLimit", sceneFoodAreaLimit);
  f("physicsPlaneTransform", physicsPlaneTransform), f("gravity", gravity), f("linearDrag", linearDrag);
  f("angularDrag", angularDrag), f("depthFakePhysicsEnabled", depthFakePhysicsEnabled);
  f("foodDraggerPrefab", foodDraggerPrefab), f("foodSpawnTransform", foodSpawnTransform);
  f("createPhysicalFoodLimit", createPhysicalFoodLimit), f("enableeHeatDissipation", enableeHeatDissipation);
  f("enableHeatSteam", enableHeatSteam), f("enableHeatBubles", enableHeatBubles);
}

void Station::Init() {
  if (!cameraConfiguration.cameraTransform) cameraConfiguration.cameraTransform = cameraSetup;
  // From here on the plane is set, which CreateWalls and the food spawn methods rely on without a
  // test.
  if (!physicsPlaneTransform) physicsPlaneTransform = &Owner();
}

void Station::Setup() {
  stationStarted_ = false;
  // Buttons that are switched off now are included. The list is built only here, so a button added
  // later isn't told of the station's events.
  toolGUIs_ = GetAllBelow<ToolGUI>(Inactive::kInclude);
  stationManager_ = TheGame().stationManager;
  if (!selectedToolGUI && !toolGUIs_.empty()) selectedToolGUI = toolGUIs_.front();
}

void Station::OnStationStart() {
  stationStarted_ = true;
  Tracking::OnStationEnter(type);
  // There is no finger behind this press, hence the null touch.
  if (toolSelectionOnStationEntry && selectedToolGUI) selectedToolGUI->PressOnToolGUI(nullptr);
  // The radius is shared by the stations, so each start sets it; without the default, the last
  // station's own value would stay in force.
  FoodManager::grabbingRadius =
      applyInteractionSettings ? grabFoodRadius : FoodManager::defaultGrabbingRadius;
  for (const Ref<ToolGUI>& button : toolGUIs_) button->_OnStationStart();
  // The intro sound belongs to the first visit only.
  if (!stationVisited_) Toolkit::AudioManager::PlayEffect(stationIntroSound);
  stationVisited_ = true;
  // Walls are kept between visits; the test for an empty list prevents a second pair.
  if (createPhysicalFoodLimit && sideColliders_.empty()) CreateWalls();
}

// Along both edges of the screen, which a camera that looks down sees closer together near the child.
void Station::CreateWalls() {
  Vector3 middle = physicsPlaneTransform->Position();
  // The point at the left (0) or right (1) edge of the screen, halfway up, as deep as the plane's
  // middle shifted by y.
  auto edgeAt = [&](float side, float y) {
    return cameraConfiguration.StationViewportToWorldPoint({side, 0.5f}, middle + Vector3(0, y, 0));
  };
  for (float side : {0.f, 1.f}) {
    Ref<SceneObject> wall = SceneObject::Create("Wall", &Owner());
    wall->SetLayer(Layer::kFloor);
    wall->SetPosition(edgeAt(side, 0));
    // How far the edge moves sideways over one unit of height. If x is 1.9 half a unit below and
    // 2.1 half a unit above, this is 0.2, and the wall leans outwards by about 11 degrees.
    float outwards = edgeAt(side, 0.5f).x - edgeAt(side, -0.5f).x;
    wall->SetRotation(Quaternion::AngleAxis(-std::atan(outwards) * kRadToDeg, {0, 0, 1}));
    Ref<BoxCollider2D> collider = wall->Add<BoxCollider2D>();
    collider->SetSize({1, 10});
    // The box is 1 wide, so half of that to the outside puts its inner face on the edge of the
    // screen.
    collider->SetOffset({side > 0 ? 0.5f : -0.5f, 0});
    sideColliders_.push_back(collider);
  }
}

void Station::OnStationUpdate() {
  for (const Ref<ToolGUI>& button : toolGUIs_) button->_OnStationUpdate();
}

void Station::OnStationEnd() {
  // An end without a start does nothing, so each tracked exit has its enter.
  if (!stationStarted_) return;
  stationStarted_ = false;
  Tracking::OnStationExit(type);
  for (const Ref<ToolGUI>& button : toolGUIs_) button->_OnStationEnd();
}

void Station::OnStationEnable() {
  for (const Ref<ToolGUI>& button : toolGUIs_) button->OnStationEnable();
}

void Station::OnStationDisable() {
  for (const Ref<ToolGUI>& button : toolGUIs_) button->OnStationDisable();
}

void Station::SelectToolGUI(ToolGUI& toolGUI, STTouch* touch) {
  // A button that can't be remembered clears the selection, so afterwards no button counts as
  // selected.
  selectedToolGUI = toolGUI.canBeRememberedAsSelectedToolGUI ? &toolGUI : nullptr;
  toolGUI.PressOnToolGUI(touch);
}

void Station::ReleaseToolGUI(ToolGUI& toolGUI, STTouch* touch) {
  // While the view is being dragged, lifting the finger belongs to the drag and not to the button.
  if (!stationManager_->stationDragging.IsDragging() && selectedToolGUI == &toolGUI)
    toolGUI.ReleaseOnToolGUI(touch);
}

Ref<ToolGUI> Station::ToolGUIUnder(const Ray& ray) const {
  // Only the layer of tool buttons is tested, up to a distance of 100, so food in front of a
  // button doesn't block it.
  RaycastHit3D hit = Physics3D::Raycast(ray, 100, {.layers = Layer::Mask(Layer::kToolButtons)});
  if (!hit) return nullptr;
  auto found = std::find_if(toolGUIs_.begin(), toolGUIs_.end(),
                            [&](const Ref<ToolGUI>& button) { return button->HasCollider(&*hit.collider); });
  // A collider hit there may belong to none of this station's buttons; that counts as no button.
  return found == toolGUIs_.end() ? Ref<ToolGUI>() : *found;
}

bool Station::SelectToolFromTouchRay(const Ray& ray, STTouch& touch, bool& decreaseSensitivityToStartDrag) {
  Ref<ToolGUI> button = ToolGUIUnder(ray);
  // Written in both cases, so the caller gets false, not an old value, when there is no button.
  decreaseSensitivityToStartDrag = button && button->decreaseSensitivityToStartDrag;
  if (button) SelectToolGUI(*button, &touch);
  return static_cast<bool>(button);
}

void Station::ReleaseToolFromTouchRay(const Ray& ray, STTouch& touch) {
  if (Ref<ToolGUI> button = ToolGUIUnder(ray)) ReleaseToolGUI(*button, &touch);
}

std::vector<Ref<ToolGUI>> Station::GetToolGUIsWithToolTypeInArray(const std::vector<ToolType>& types) const {
  std::vector<Ref<ToolGUI>> found;
  for (const Ref<ToolGUI>& button : toolGUIs_)
    if (std::find(types.begin(), types.end(), button->tool) != types.end()) found.push_back(button);
  return found;
}

SceneObject& Station::GetTargetTransform() const {
  return cameraConfiguration.cameraTransform ? *cameraConfiguration.cameraTransform : Owner();
}

SceneObject& Station::GetFoodSpawnTransform() const {
  return foodSpawnTransform ? *foodSpawnTransform : *physicsPlaneTransform;
}

Plane Station::GetFoodSpawnPlane(float offset) const {
  Vector3 forward = physicsPlaneTransform->Forward();
  // The offset moves the plane along its own normal: facing z at height 2, an offset of 0.5 puts
  // it at 2.5.
  return {forward, physicsPlaneTransform->Position() + forward * offset};
}

// --- The group

void StationGroup::Fields(FieldVisitor& f) {
  f("navigationBarEnabled", navigationBarEnabled), f("showBackButton", showBackButton);
  f("moveFoodToTemporalTrayPlates", moveFoodToTemporalTrayPlates), f("matchStation", matchStation);
}

void StationGroup::SetStations(std::vector<Ref<Station>> list) {
  stations = std::move(list);
  // A plain pointer back to this group, so the group must stay at its address as long as its
  // stations use it.
  for (const Ref<Station>& station : stations) station->stationGroup = this;
}

bool StationGroup::Has(StationType type) const {
  return std::any_of(stations.begin(), stations.end(), [type](const auto& one) { return one->type == type; });
}

void StationGroup::SetEnabled(bool enabled, StationType type) {
  // Repeating the same state is skipped, except when a matching group is enabled again, since the
  // type may have changed and another station must be shown.
  if (enabled == isEnabled_ && !(enabled && matchStation)) return;
  for (const Ref<Station>& station : stations) {
    bool active = enabled && (!matchStation || station->type == type);
    // Stations already in the wanted state are left alone and get no second call.
    if (station->Owner().ActiveSelf() == active) continue;
    if (enabled)
      station->OnStationEnable();
    else
      station->OnStationDisable();
    station->Owner().SetActive(active);
  }
  isEnabled_ = enabled;
}

}  // namespace Rollmira

#include "modules/Drivlo/editor/Editor.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/device/SavedFile.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/camera/MainCamera.h"
#include "modules/Drivlo/car/CarInputTouch.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "modules/Drivlo/editor/Shelf.h"
#include "modules/Drivlo/system/GameSettings.h"
#include "modules/Drivlo/world/SkidMarks.h"
#include "modules/Drivlo/world/Zones.h"

using namespace engine;

namespace Drivlo {

static constexpr float kLiftedHeight = 40, kLoadedHeight = 50;

void QVEditor::CleanStaticObjects() {
  isEditing = buttonInputSystemBusy = deleteMode = false;
  activeEditor = nullptr;
}

void QVEditor::Fields(FieldVisitor& f) {
  f("m_LevelIsEditable", levelIsEditable), f("m_HomingTime", homingTime), f("m_MainCam", mainCam),
      f("m_Shelf", m_Shelf);
  f("m_FirstWorld", m_FirstWorld), f("m_TopLeft", m_TopLeft), f("m_BottomRight", m_BottomRight);
}

Vector3 QVEditor::Inside(Vector3 place, float margin) {
  if (!activeEditor) return place;
  Vector3 topLeft = activeEditor->m_TopLeft->Position(),
          bottomRight = activeEditor->m_BottomRight->Position();
  return {Clamp(place.x, topLeft.x + margin, bottomRight.x - margin), std::max(place.y, 0.0f),
          Clamp(place.z, bottomRight.z + margin, topLeft.z - margin)};
}

void QVEditor::OnCreate() {
  CleanStaticObjects();
  activeEditor = this;
}
void QVEditor::OnStart() {
  if (levelIsEditable) Load();
  CallAfter(1, {this, &QVEditor::DropToFloorAlot}, "DropToFloorAlot", 0.02f);
}

// One after the other comes down onto what is left below it.
void QVEditor::DropToFloorAlot() {
  if (!isEditing || buttonInputSystemBusy) return;
  std::vector<Ref<QVDraggable>> objects = World::FindAll<QVDraggable>();
  if (objects.empty()) return;
  if (curDropIndex >= objects.size()) curDropIndex = 0;
  objects[curDropIndex++]->DropDownToFloor();
}

// --- Into the editor and out of it

bool QVEditor::ActivateEditingMode() {
  if (buttonInputSystemBusy || isEditing) return false;
  StartRoutine(Enter());
  return true;
}
bool QVEditor::DeactivateEditingMode() {
  if (buttonInputSystemBusy || !isEditing) return false;
  StartRoutine(Leave());
  return true;
}

Routine QVEditor::Enter() {
  buttonInputSystemBusy = true;
  SceneObject& car = *QVGameSettings::ActiveCar();
  car.SetPosition(Inside(car.Position(), 5));
  savedCarPosition = car.Position();
  savedCarRotation = car.Rotation();
  for (const Ref<QVCloudLift>& cloud : World::FindAll<QVCloudLift>()) cloud->Lift();
  co_await LiftCar();
  isEditing = true;
  mainCam->EnterEditMode();
  m_Shelf->SetShowing(true);
  QVGameSettings::Play("Sounds/shelf", 0.6f);
  co_await DoHomingAnimations();
  buttonInputSystemBusy = false;
}

Routine QVEditor::Leave() {
  buttonInputSystemBusy = true;
  SetDeleteMode(false);
  isEditing = false;
  m_Shelf->SetShowing(false);
  for (const Ref<QVDraggable>& object : World::FindAll<QVDraggable>()) {
    object->SetHome();
    object->SetEditing(false);
  }
  Save();
  co_await Seconds(0.3f);
  Vector3 under = Inside(mainCam->Owner().Position(), 8);
  QVGameSettings::ActiveCar()->SetPosition({under.x, kLiftedHeight, under.z});
  for (const Ref<QVCloudLift>& cloud : World::FindAll<QVCloudLift>()) cloud->Lower();
  co_await DropCar();
  buttonInputSystemBusy = false;
}

// Whatever was moving it, it stands still.
void QVEditor::HoldCar() {
  QVGameSettings::CarInputTouch()->StopAllRoutines();
  QVGameSettings::CarBody()->SetIsKinematic(true);
}

Routine QVEditor::LiftCar() {
  QVGameSettings::Play("Sounds/lift", 0.6f);
  SceneObject& car = *QVGameSettings::ActiveCar();
  mainCam->ignoreCarY();
  HoldCar();
  for (Vector3 place = car.Position(); place.y < kLiftedHeight; co_await NextFrame()) {
    place.y = std::min(place.y + Time::DeltaTime() * 100, kLiftedHeight);
    car.SetPosition(place);
  }
  car.SetActive(false);
}

Routine QVEditor::DropCar() {
  SceneObject& car = *QVGameSettings::ActiveCar();
  mainCam->ignoreCarY();
  mainCam->SwitchToDrivingCamera(1);
  car.SetRotation(Quaternion::Euler(0, car.EulerAngles().y, 0));
  car.SetActive(true);
  Ref<Rigidbody3D> body = QVGameSettings::CarBody();
  body->SetIsKinematic(false);
  body->SetVelocity({});
  body->SetAngularVelocity({});
  co_await Seconds(1.8f);
  mainCam->followCarY();
}

// --- Home

static float EaseInOut(float t) { return t < 0.5f ? 4 * t * t * t : 1 - 4 * (1 - t) * (1 - t) * (1 - t); }

Routine QVEditor::DoHomingAnimations() {
  std::vector<Ref<QVDraggable>> objects = World::FindAll<QVDraggable>();
  for (const Ref<QVDraggable>& object : objects) object->StartHoming();
  if (Ref<SkidMarks> marks = World::FindFirst<SkidMarks>()) marks->FadeOut();
  for (float elapsed = 0; elapsed < homingTime; co_await NextFrame()) {
    elapsed += Time::DeltaTime();
    for (const Ref<QVDraggable>& object : objects)
      if (object) object->FlyHome(EaseInOut(Clamp01(elapsed / homingTime)));
  }
}

void QVEditor::StartRestore() {
  if (!buttonInputSystemBusy && !isEditing) StartRoutine(Restore());
}

// The car waits above, so that nothing flies into it.
Routine QVEditor::Restore() {
  buttonInputSystemBusy = true;
  QVGameSettings::Play("Sounds/cleanup", 0.6f);
  SceneObject& car = *QVGameSettings::ActiveCar();
  HoldCar();
  car.SetPosition(Inside(car.Position(), 5) + Vector3(0, 9, 0));
  car.SetRotation(Quaternion::Euler(0, car.EulerAngles().y, 0));
  co_await DoHomingAnimations();
  for (const Ref<QVDraggable>& object : World::FindAll<QVDraggable>()) object->SetEditing(false);
  QVGameSettings::CarBody()->SetIsKinematic(false);
  buttonInputSystemBusy = false;
}

// --- Away with things

void QVEditor::SetDeleteMode(bool on) {
  if (deleteMode == on) return;
  deleteMode = on;
  m_Shelf->SetShowing(!on);
  for (const Ref<QVDraggable>& object : World::FindAll<QVDraggable>()) object->SetDeleteShake(on);
}
void QVEditor::DeleteAll() {
  if (deleteMode && !buttonInputSystemBusy) StartRoutine(DeleteAllObjects());
}
Routine QVEditor::DeleteAllObjects() {
  buttonInputSystemBusy = true;
  for (const Ref<QVDraggable>& object : World::FindAll<QVDraggable>()) {
    if (!object) continue;
    Ref<MeshRenderer> seen = object->GetBelow<MeshRenderer>();
    if (seen && seen->IsVisible())
      co_await Seconds(Random::Range(0.0f, 0.02f));
    else
      co_await EndOfFrame();
    if (object) object->DestroyClean(true);
  }
  co_await EndOfFrame();
  SetDeleteMode(false);
  Save();
  buttonInputSystemBusy = false;
}

// --- The file

std::string QVEditor::Path() { return Application::Where().data + "/savedWorld.xml"; }

void QVEditor::Save() {
  if (!levelIsEditable) return;
  WorldSaveContainer world;
  for (const Ref<QVDraggable>& object : World::FindAll<QVDraggable>())
    if (object->MyShelfItem) world.itemConfigs.push_back(object->Stored());
  world.carPosition = savedCarPosition;
  world.carRotation = savedCarRotation;
  try {
    SavedFile(Path()).Write(world.ToText());
  } catch (const std::exception& e) {
    Log::Error(std::string("The world can't be saved: ") + e.what());
  }
}

void QVEditor::Load() {
  WorldSaveContainer world;
  if (SavedFile(Path()).Read([&](std::string_view text) { world = WorldSaveContainer::FromText(text); }))
    return Build(world);
  if (m_FirstWorld) Build(WorldSaveContainer::FromText(m_FirstWorld->Text()));
}

void QVEditor::Build(const WorldSaveContainer& world) {
  for (const QVItemConfig& item : world.itemConfigs) {
    Ref<QVShelfItem> slot = item.IsValid() ? m_Shelf->SlotOf(item.Name()) : Ref<QVShelfItem>();
    if (!slot || !slot->InstantiatePrefabFromConfig(item))
      Log::Warning("World loader failed to instantiate an object");
  }
  savedCarPosition = Inside(world.carPosition, 5);
  savedCarRotation = world.carRotation;
  SceneObject& car = *QVGameSettings::ActiveCar();
  car.SetPosition({savedCarPosition.x, kLoadedHeight, savedCarPosition.z});
  car.SetRotation(savedCarRotation);
  StartRoutine(Arrive());
}

Routine QVEditor::Arrive() {
  buttonInputSystemBusy = true;
  co_await DropCar();
  buttonInputSystemBusy = false;
}

}  // namespace Drivlo

/*
 * Switches a world between driving and building, and writes it to a file and reads it back. The
 * static calls only check that nothing else is under way and then start routines, which spread the
 * change over several frames. Going in lifts the car out and sends things home; going out settles
 * the things, takes their places as homes, saves, and only then lets the car fall. The busy flag
 * spans these routines and bars a second switch, while the homes and the saved car position decide
 * what the file holds. The lists of things are snapshots, to be refreshed after something is added
 * or destroyed.
 */
#include "modules/Drivlo/editor/Editor.h"

#include <algorithm>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Application.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/physics3d/Rigidbody3D.h"
#include "engine/render/Material.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"
#include "modules/Drivlo/cameras/MainCamera.h"
#include "modules/Drivlo/car/FlightControl.h"
#include "modules/Drivlo/creatures/LivingObject.h"
#include "modules/Drivlo/editor/Draggable.h"
#include "modules/Drivlo/editor/Homing.h"
#include "modules/Drivlo/game/Constants.h"
#include "modules/Drivlo/game/GameSettings.h"
#include "modules/Drivlo/gui/GuiController.h"
#include "modules/Drivlo/shelf/Shelf.h"
#include "modules/Drivlo/world/Goals.h"

using namespace engine;

namespace Drivlo {

bool QVEditor::IsOwnWorld() {
  const Scene* scene = activeEditor ? activeEditor->Owner().GetScene() : nullptr;
  return scene && scene->name == SceneNames::Editor;
}

// The edges keep the world's z in their y, and the top left one has the larger z. With x edges at
// -100 and 100 and a margin of 5, an x of 103 becomes 95. Height is only raised to 0, never
// lowered, and without an active editor the place comes back as it was.
Vector3 QVEditor::Inside(Vector3 place, float margin) {
  if (!activeEditor) return place;
  return {Clamp(place.x, WorldTopLeft.x + margin, WorldBottomRight.x - margin), std::max(place.y, 0.0f),
          Clamp(place.z, WorldBottomRight.y + margin, WorldTopLeft.y - margin)};
}

void QVEditor::Fields(FieldVisitor& f) {
  f("m_LevelIsEditable", levelIsEditable), f("m_GroundCollider", GroundCollider),
      f("m_ObjectsFolder", objectsFolder), f("m_FirstWorld", m_FirstWorld), f("m_HomingTime", homingTime);
  f("m_LiftCarSound", liftCarSound), f("m_CleanUpSound", cleanUpSound),
      f("m_EditorPickSound", editorPickSound), f("m_DeleteSounds", deleteSounds),
      f("m_ButtonReleaseSound", buttonReleaseSound), f("m_ShelfUpSound", shelfUpSound),
      f("m_ShelfDownSound", shelfDownSound), f("m_DestroyParticle", DestroyParticle);
}

// --- Begin

void QVEditor::OnCreate() {
  activeEditor = this;
  isEditing = buttonInputSystemBusy = deleteMode = switchingToEditMode = false;
  draggingObject = nullptr;
  if (!objectsFolder) objectsFolder = World::Find("Objects");
  controller = World::FindFirst<QVGUIController>();
  GlobalProperties().SetFloat("_SHADOW_ALPHA", 1);
  FindEdges();
  CallAfter(1, {this, &QVEditor::DropToFloorAlot}, "DropToFloorAlot", 0.02f);
}

void QVEditor::OnStart() {
  mainCam_ = World::FindFirst<QVMainCamera>();
  // A second try, in case the controller wasn't there yet when this was created.
  if (!controller) controller = World::FindFirst<QVGUIController>();
  clouds_ = World::FindAllWithTag("Cloud");
  RefreshHomingObjectsList();
  RefreshLivingObjectsList();
  StartRoutine(LoadSoon());
}

void QVEditor::FindEdges() {
  // The second name is tried only if the first finds nothing. With neither marker the error is
  // logged and that corner becomes 0, 0.
  const auto corner = [&](const char* name, const char* otherName) {
    Ref<SceneObject> marker = World::Find(name);
    if (!marker) marker = World::Find(otherName);
    if (!marker) Log::Error(OwnerName() + " couldn't find " + name, this);
    return marker ? Vector2(marker->Position().x, marker->Position().z) : Vector2();
  };
  WorldTopLeft = corner("topLeftEdgeMarker", "leftEdgeMarker");
  WorldBottomRight = corner("bottomRightEdgeMarker", "rightEdgeMarker");
}

Routine QVEditor::LoadSoon() {
  // Load uses the camera that OnStart looks up, and it builds things, so it waits until the frame
  // is through.
  co_await EndOfFrame();
  if (levelIsEditable) Load();
}

void QVEditor::RefreshHomingObjectsList() {
  draggableObjects_ = World::FindAll<QVDraggable>();
  homingObjects_ = World::FindAll<QVHoming>();
}
void QVEditor::RefreshLivingObjectsList() { livingObjects_ = World::FindAll<QVLivingObject>(); }
Routine QVEditor::DeferredRefreshLists() {
  co_await EndOfFrame();
  RefreshHomingObjectsList();
  RefreshLivingObjectsList();
}

// --- Into it

void QVEditor::ClampCar() {
  SceneObject& car = *QVGameSettings::ActiveCar();
  car.SetPosition(Inside(car.Position(), 5));
}

bool QVEditor::ActivateEditingMode() {
  if (buttonInputSystemBusy || !activeEditor) return false;
  // The order matters: the car is first brought inside the edges, and that place is then
  // remembered, since Save writes it for as long as the car is lifted.
  activeEditor->ClampCar();
  activeEditor->savedCarPosition_ = QVGameSettings::ActiveCar()->Position();
  if (Ref<QVFlightControl> wings = QVGameSettings::CarFlight()) wings->StopFlight(false, true);
  // Set before the routine starts, so a second press is turned away at the top.
  buttonInputSystemBusy = true;
  activeEditor->mainCam_->CalculatePositionBounds();
  activeEditor->StartRoutine(activeEditor->_ActivateEditingMode());
  return true;
}

Routine QVEditor::_ActivateEditingMode() {
  switchingToEditMode = true;
  // The camera must not climb after the rising car. AnimateCarDrop turns the following on again.
  mainCam_->ignoreCarY();
  // Lifting and dropping move the same car and set the same flags, so each direction stops the
  // other's routine by name before it starts its own.
  StopRoutine("AnimateCarDrop");
  StartRoutine(LiftCarFromWorld(), "LiftCarFromWorld");
  MoveClouds(true);
  // From height 0 the lift takes 40 / 100 = 0.4 seconds, so the car is about gone when the rest
  // begins.
  co_await Seconds(0.4f);
  controller->FinishSwitchToEditMode();
  StartHomingAnimations();
  if (GroundCollider) GroundCollider->Get<Collider3D>()->SetIsTrigger(true);
}

// Out of the world it is neither seen nor heard.
Routine QVEditor::LiftCarFromWorld() {
  constexpr float kHeight = 40, kSpeed = 100;
  Play(liftCarSound);
  SceneObject& car = *QVGameSettings::ActiveCar();
  // Without collisions and kinematic, the car pushes nothing on its way up and gravity doesn't
  // work against the positions set below. AnimateCarDrop undoes both.
  QVGameSettings::CarBody()->SetDetectCollisions(false);
  QVGameSettings::CarBody()->SetIsKinematic(true);
  for (Vector3 place = car.Position(); place.y < kHeight; co_await NextFrame()) {
    // The last step is cut off at the full height, so a long frame doesn't overshoot. A car that
    // is already that high skips the loop.
    place.y = std::min(place.y + Time::DeltaTime() * kSpeed, kHeight);
    car.SetPosition(place);
  }
  car.SetActive(false);
  // Only now does editing count as begun; until then the switch is still under way.
  isEditing = true;
  mainCam_->SwitchToEditCameraSettings();
}

void QVEditor::MoveClouds(bool up) {
  for (const Ref<SceneObject>& cloud : clouds_) {
    Ref<QVCloudLift> lift = cloud->Get<QVCloudLift>();
    if (!lift)
      Log::Warning("This cloud doesn't have a lifter! " + cloud->Name());
    else if (up)
      lift->Lift();
    else
      lift->Lower();
  }
}

// --- Out of it

bool QVEditor::DeactivateEditingMode() {
  if (buttonInputSystemBusy || !activeEditor) return false;
  activeEditor->StartRoutine(activeEditor->_DeactivateEditingMode());
  return true;
}

// Nothing stays in the air, whatever a finger was just doing: the lowest things first.
void QVEditor::BringAllDown() {
  // The list is fetched anew and then copied, so the loop below keeps its own order and references
  // even if the member list is replaced meanwhile.
  RefreshHomingObjectsList();
  std::vector<Ref<QVDraggable>> objects = draggableObjects_;
  std::sort(objects.begin(), objects.end(), [](const Ref<QVDraggable>& a, const Ref<QVDraggable>& b) {
    // If a box at height 3 came down before the one at height 1 below it, it would rest on
    // something that still has to fall.
    return a->Owner().Position().y < b->Owner().Position().y;
  });
  for (const Ref<QVDraggable>& object : objects) {
    if (object) object->ComeToRest();
    if (object) object->TakeHome();  // the app may pause, and save, in any frame
  }
}

Routine QVEditor::_DeactivateEditingMode() {
  // Cleared first, so the Save further down doesn't take homes again; BringAllDown and the loop
  // here have done that.
  isEditing = false;
  buttonInputSystemBusy = isLeaving_ = true;
  SceneObject& car = *QVGameSettings::ActiveCar();
  const Vector3 under = mainCam_->Owner().Position();
  // The car will fall in the middle of what the camera shows, not where it was lifted. It keeps
  // its height, so it still comes from above.
  car.SetPosition({under.x, car.Position().y, under.z});
  mainCam_->CalculatePositionBounds();
  BringAllDown();
  for (size_t i = 0; i < homingObjects_.size(); ++i) {
    if (homingObjects_[i]) homingObjects_[i]->SetHome(homingObjects_[i]->Owner());
    // Ten homes a frame keep the frames short: 25 things are spread over three. Things may vanish
    // between frames, hence the check on each one.
    if ((i + 1) % 10 == 0) co_await NextFrame();
  }
  // The ground has to be solid again before the car is let go, or it would fall through.
  if (GroundCollider) GroundCollider->Get<Collider3D>()->SetIsTrigger(false);
  EditorModeChanged(false);
  Save();
  co_await Seconds(0.3f);
  StopRoutine("LiftCarFromWorld");
  StartRoutine(AnimateCarDrop(), "AnimateCarDrop");
  AwakenLivingObjects();
  MoveClouds(false);
}

Routine QVEditor::AnimateCarDrop() {
  SceneObject& car = *QVGameSettings::ActiveCar();
  // Only the heading is kept, so a car that was tilted when lifted comes down upright.
  car.SetRotation(Quaternion::Euler(0, car.EulerAngles().y, 0));
  car.SetActive(true);
  Ref<Rigidbody3D> body = QVGameSettings::CarBody();
  body->SetDetectCollisions(true);
  body->SetIsKinematic(false);
  // What speed and spin it had before the lift is wiped out, and it falls from rest.
  body->SetVelocity({});
  body->SetAngularVelocity({});
  if (Ref<QVFlightControl> wings = QVGameSettings::CarFlight()) wings->StopFlight(false, false);
  // Until the fall has had its time, the buttons stay locked and the camera doesn't follow the
  // car's height.
  co_await Seconds(1.8f);
  mainCam_->followCarY();
  buttonInputSystemBusy = isLeaving_ = false;
  mainCam_->CalculatePositionBounds();
}

void QVEditor::AwakenLivingObjects() {
  for (const Ref<QVHoming>& homing : homingObjects_)
    for (const Ref<QVLivingObject>& creature : livingObjects_)
      if (homing && creature && homing->MyLivingObject.Get() == &creature->Owner())
        creature->doActivate(true);
}

// --- Away with things

void QVEditor::SetDeleteMode(bool newMode) {
  deleteMode = newMode;
  for (const Ref<QVDraggable>& object : draggableObjects_)
    if (object) object->SetDeleteShake(newMode);
}

void QVEditor::DeleteAll() {
  if (deleteMode) StartRoutine(DeleteAllObjects());
}

Routine QVEditor::DeleteAllObjects() {
  DeletingAllItems = true;
  // The loop waits between things, and the member list may be replaced in the meantime, so it
  // walks over a copy. Each reference is checked again after its wait, as the thing may be gone by
  // then.
  for (const Ref<QVDraggable>& object : std::vector<Ref<QVDraggable>>(draggableObjects_)) {
    if (!object) continue;
    Ref<MeshRenderer> seen = object->GetBelow<MeshRenderer>();
    if (seen && seen->IsVisible())
      co_await Seconds(Random::Value() * 0.02f);
    else
      co_await EndOfFrame();
    // The lists aren't refreshed for each thing, but once after the loop.
    if (object) object->DestroyClean(false, true);
  }
  StartRoutine(DeferredRefreshLists());
  co_await EndOfFrame();
  DeletingAllItems = false;
  SetDeleteMode(false);
  Save();
}

// As large as the thing, and so high that the ground cuts nothing off.
void QVEditor::ShowPuff(const QVDraggable& object) {
  if (!DestroyParticle) return;
  Ref<Rigidbody3D> body = object.Get<Rigidbody3D>();
  if (!body) return Log::Info("Rigidbody is null");
  const Vector3 half = object.RendererBounds().extents;
  // Half extents of 2 and 3 give a size of 12, placed 4 above the centre of mass. From a half
  // extent of 5 on, the size stays at 20.
  const float size = std::min(std::max(half.x, half.z) * 4, 20.0f);
  const Vector3 place = body->WorldCenterOfMass() + Vector3(0, size / 3, 0);
  Ref<ParticleSystem> particles = InstantiateAt(&*DestroyParticle, place, {})->GetBelow<ParticleSystem>();
  if (!particles) return Log::Info("Failed to instantiate particle!");
  particles->main.startSize = size;
}

// One after the other comes down onto what lies below it.
void QVEditor::DropToFloorAlot() {
  if (!isEditing || draggableObjects_.empty()) return;
  // One thing per call, in turn: with three things the calls take 0, 1, 2, 0. The check also
  // catches a list that has become shorter since the last call.
  if (curDropIndex_ >= draggableObjects_.size()) curDropIndex_ = 0;
  if (const Ref<QVDraggable>& object = draggableObjects_[curDropIndex_++]) object->DropDownToFloor();
}

// --- Sounds

void QVEditor::Play(const Clip& clip) {
  Ref<AudioSource> source = Get<AudioSource>();
  if (!clip || !source) return;
  // There is one source for all these sounds, so a new clip takes the place of the one before.
  source->SetClip(clip);
  source->Play();
}

void QVEditor::PlayDeleteSound(bool overrideSound) {
  if (deleteSounds.empty()) return;
  // When many things go at once, a sound that began less than about a tenth of a second ago is
  // left to play, unless the caller insists.
  if (Get<AudioSource>()->IsPlaying() && !overrideSound && Time::Now() - prevDeleteTime_ <= 0.095) return;
  Play(deleteSounds[static_cast<size_t>(Random::Range(0, static_cast<int>(deleteSounds.size())))]);
  prevDeleteTime_ = Time::Now();
}

// --- The file

std::string QVEditor::Path() { return Application::Where().data + "/savedWorld.xml"; }

bool QVEditor::Forget(const QVDraggable& object) {
  // Holders whose object is already gone are swept out too, so true means that something was
  // removed, not necessarily this object's holder.
  return std::erase_if(allItemConfigHolders, [&](const Ref<QVItemConfigHolder>& holder) {
    return !holder || &holder->Owner() == &object.Owner();
  });
}

// The car is written where it drove into the editor, not where it is now.
void QVEditor::Save() {
  const Ref<SceneObject>& car = QVGameSettings::ActiveCar();
  if (!levelIsEditable || !car) return;
  if (isEditing && !IsSwitching())  // while things fly home, they keep the homes that they have
    for (const Ref<QVDraggable>& object : draggableObjects_)
      if (object) object->TakeHome();
  const Vector3 place = car->Position();
  // The car is moved only for the writing and put back in the same call, so no frame shows it
  // elsewhere.
  car->SetPosition(savedCarPosition_);
  WorldSaveContainer().SaveWorld(Path());
  car->SetPosition(place);
}

void QVEditor::Load() {
  // The built-in world is used only if the file can't be loaded.
  if (!WorldSaveContainer::LoadWorld(Path()) && m_FirstWorld)
    WorldSaveContainer::FromText(m_FirstWorld->Text()).Build();
  mainCam_->AdjustLoadedCar();
  RefreshHomingObjectsList();
  RefreshLivingObjectsList();
  // Taken last, after the camera has adjusted the car, so a save before the first visit to the
  // editor writes this place.
  savedCarPosition_ = QVGameSettings::ActiveCar()->Position();
}

}  // namespace Drivlo

/*
 * Keeps what fingers hold in two lists. Lifted and new things are owned by their entry in
 * carried_: Update lets them follow the pan, EndMove drops the pan and starts the glide, and
 * Arrive hands them to the realm. Platforms dragged along their way stay in the realm, and
 * platforms_ only remembers their cell and the pan. DropAllNow empties both lists at once, without
 * the glide.
 */
#include "modules/Jiggum/objects/ObjectCarrier.h"

#include <cmath>

#include "engine/core/Time.h"
#include "modules/Jiggum/game/Jellies.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;

static constexpr float kSecondsACell = 0.05f;

float ObjectCarrier::GuiScale(const JObjectBlueprint& blueprint) {
  static constexpr float kFactor = 0.78f;  // of a cell; what is long may be larger than that
  const float w = blueprint.Collider.x, h = blueprint.Collider.y;
  // The longer side is fitted to 0.78, then a little is added for a long shape. A collider of 1 by
  // 1 gives 0.78; 1 by 2 gives 0.39 + 0.0975 = 0.4875, so it is shown 0.975 long. The larger side
  // must not be 0.
  return kFactor / std::max(w, h) + kFactor * std::abs(h - w) * 0.125f;
}

// --- Into the hand

bool ObjectCarrier::Lift(JellyObject& object, const std::shared_ptr<PanGesture>& pan) {
  if (object.View().Locked() || object.Platform.IsHeld()) return false;
  Carried carried;
  carried.at = object.Foot();
  carried.object = Jellies::Here().TakeObject(object);
  carried.pan = pan;
  carried_.push_back(std::move(carried));
  Hub::Play(&Hub::PickUpItemFromInventory);
  return true;
}

void ObjectCarrier::Pull(JObjectType type, Vector2 guiMiddle, const std::shared_ptr<PanGesture>& pan,
                         Vector2 moved) {
  const JObjectBlueprint* blueprint = BlueprintForType(type);
  if (!blueprint) return;
  Carried carried;
  carried.object = std::make_unique<JellyObject>(*blueprint);
  carried.scale = GuiScale(*blueprint);
  carried.at = carried.home = guiMiddle - Vector2(0, blueprint->Size.y * carried.scale / 2);
  // Keeps the distance between the foot and the place where the finger came down; what it has
  // moved since then is taken out.
  carried.offset = carried.at - moved - GUICamera::PointAt(pan->PullRawPanStartPositions());
  carried.isNew = true;
  carried.isInWorld = false;
  carried.pan = pan;
  carried_.push_back(std::move(carried));
  Hub::Play(&Hub::PickUpItemFromInventory);
}

bool ObjectCarrier::TakePlatformPan(JellyObject& object, const std::shared_ptr<PanGesture>& pan) {
  if (object.Platform.IsHeld()) return false;
  object.Platform.TakePan();
  // Only the cell is kept, no pointer, so UpdatePlatform looks the object up anew in each frame.
  platforms_.push_back({object.GridPosition, pan});
  Hub::Play(&Hub::PickUpMovingPlatform);
  return true;
}

// --- In the hand

// Its lower left cell comes below the finger, as far as the world goes.
Vector2 ObjectCarrier::FootBelow(const Carried& carried, Vector2 finger) {
  const JObjectBlueprint& blueprint = *carried.object->Blueprint;
  return CornerOf(Realm::ConstrainPositionToWorld(blueprint, CellOf(finger))) +
         Vector2(blueprint.Size.x / 2, 0);
}

void ObjectCarrier::FollowFinger(Carried& carried) {
  GameCamera& camera = *GameCamera::Instance();
  const Vector2 screen = carried.pan->PullRawPanPositions(), gui = GUICamera::PointAt(screen),
                world = camera.ScreenToWorld(screen);
  const bool isInWorld = !carried.isNew || !Jellies::Gui()->IsPositionInGui(gui);
  // Runs only in the frame in which a new thing crosses between GUI and world. Position and scale
  // are converted together, and Update then eases the scale to its new goal. The offset of the
  // first grip is replaced by one that hangs the thing's middle on the finger.
  if (std::exchange(carried.isInWorld, isInWorld) != isInWorld) {
    // It keeps its size on the screen at first.
    carried.at =
        isInWorld ? camera.PositionFromGuiCamera(carried.at) : camera.PositionToGuiCamera(carried.at);
    carried.scale *= isInWorld ? camera.ZoomLevel() : 1 / camera.ZoomLevel();
    carried.offset = {0, -carried.object->Blueprint->Size.y * GuiScale(*carried.object->Blueprint) / 2};
  }
  if (isInWorld) {
    // Once set it stays set: a thing taken up near the edge doesn't push the camera until the
    // finger has been away from there.
    carried.canPushCamera |= !camera.IsWithinAutoPanArea(world, true);
    if (carried.canPushCamera) camera.PushFor(world);
  }
  carried.moveTarget = isInWorld ? FootBelow(carried, world) : gui + carried.offset;
  carried.at += (carried.moveTarget - carried.at) * Clamp01(Time::DeltaTime() * 10);
}

void ObjectCarrier::EndMove(Carried& carried) {
  if (!carried.isInWorld) carried.moveTarget = carried.home;
  if (carried.isInWorld) Hub::Play(&Hub::PlaceObject);
  // Without a pan, Update treats it as gliding from here on.
  carried.pan = nullptr;
  carried.start = carried.at;
  carried.duration = Distance(carried.start, carried.moveTarget) * kSecondsACell;
}

bool ObjectCarrier::MoveToTargetAnimation(Carried& carried) {
  carried.time += Time::DeltaTime();
  // The least duration avoids a division by zero when it is let go right on its target.
  carried.at =
      Lerp(carried.start, carried.moveTarget, Clamp01(carried.time / std::max(carried.duration, 0.001f)));
  return carried.time < carried.duration;
}

void ObjectCarrier::Arrive(Carried& carried) {
  if (!carried.isInWorld) return;
  // Goes back from the middle of the foot to the lower left corner. The nudge of 0.01 keeps a
  // corner that rounding left at 2.9999 in cell 3 rather than 2.
  carried.object->GridPosition =
      CellOf(carried.moveTarget - Vector2(carried.object->Blueprint->Size.x / 2, 0) + Vector2(0.01f, 0.01f));
  Realm& here = Jellies::Here();
  // Must come before AddObject, which takes the pointer away. ViewOf sets the realm that handlers
  // such as the radio's read.
  here.objects.ViewOf(*carried.object).OnReleasedInWorld();
  here.AddObject(std::move(carried.object), {.userCreated = carried.isNew});
}

void ObjectCarrier::Update() {
  // The list is emptied first and whatever is still in hand is put back, so one that has arrived
  // drops out. A new one that went home is destroyed with the old list.
  for (Carried& carried : std::exchange(carried_, {})) {
    const float scale = carried.isInWorld ? 1 : GuiScale(*carried.object->Blueprint);
    carried.scale += (scale - carried.scale) * Clamp01(Time::DeltaTime() * 5);
    carried.object->View().Tick(Time::DeltaTime());
    if (carried.object->Is(JObjectType::MovingObject) && !carried.isNew) {
      carried.object->Platform.CalculateVelocity(Jellies::CurrentWorld()->PlayTime, Time::DeltaTime());
      carried.object->Platform.Move();
    }
    if (carried.pan) {
      FollowFinger(carried);
      if (!carried.pan->HasTouch() || carried.pan->HasEnded()) EndMove(carried);
    } else if (!MoveToTargetAnimation(carried)) {
      Arrive(carried);
      continue;
    }
    carried_.push_back(std::move(carried));
  }
  std::erase_if(platforms_, [this](const HeldPlatform& held) { return !UpdatePlatform(held); });
}

// It may have been eaten meanwhile.
bool ObjectCarrier::UpdatePlatform(const HeldPlatform& held) const {
  JellyObject* object = Jellies::Here().objects.ObjectAt(MiddleOf(held.cell));
  if (!object || !object->Is(JObjectType::MovingObject)) return false;
  const Vector2 finger = GameCamera::Instance()->ScreenToWorld(held.pan->PullRawPanPositions());
  const Cell offset = CellOf(finger) - held.cell;
  object->Platform.DragTo(offset, Time::DeltaTime());
  GameCamera::Instance()->PushFor(finger);
  if (held.pan->HasTouch() && !held.pan->HasEnded()) return true;
  object->Platform.StartLerpIntoPlace(offset, Jellies::CurrentWorld()->PlayTime);
  Jellies::Here().MarkChanged(*object);
  Hub::Play(&Hub::PlaceMovingPlatform);
  return false;
}

void ObjectCarrier::DropAllNow() {
  for (Carried& carried : std::exchange(carried_, {})) {
    if (carried.pan) EndMove(carried);
    // Arrive reads moveTarget and not at, so the thing lands where its glide would have ended.
    Arrive(carried);
  }
  for (const HeldPlatform& held : std::exchange(platforms_, {})) {
    JellyObject* object = Jellies::Here().objects.ObjectAt(MiddleOf(held.cell));
    if (!object) continue;
    object->Platform.StartLerpIntoPlace(CellOf(object->Platform.Position()),
                                        Jellies::CurrentWorld()->PlayTime);
    Jellies::Here().MarkChanged(*object);
  }
}

// New things are left out, as they weren't taken from a realm. The position is still the cell that
// a thing was lifted from, since in here only Arrive changes it.
void ObjectCarrier::AddHeldTo(std::vector<SpawnOrder>& held) const {
  for (const Carried& carried : carried_)
    if (!carried.isNew)
      held.push_back({.position = carried.object->GridPosition,
                      .realm = Jellies::Here().Id,
                      .objectType = carried.object->Blueprint->Type});
}

void ObjectCarrier::Paint(ObjectLayers& layers) const {
  for (const Carried& carried : carried_) {
    ObjectPainter& painter = layers.Painter(carried.isInWorld ? ObjectLayer::Moving : ObjectLayer::Gui);
    if (carried.isNew) {
      painter.PaintNew(*carried.object, carried.at, carried.scale);
      continue;
    }
    if (carried.object->Is(JObjectType::MovingObject))
      painter.PaintPlatform(*carried.object, carried.at, true);
    painter.Paint(*carried.object, carried.at, carried.scale);
  }
}

}  // namespace Jiggum

// Things in the jelly world: carried, put down, used; and the doors to its other side.
#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "modules/Jiggum/Game.h"

using namespace engine;

namespace Jiggum {

// Handles the things of the jelly world and the passage between its two realms. A thing comes from
// the inventory or is picked up in the world, is owned by carried_ while in the hand, and goes
// back through DropObject and PlaceObject; its events return to OnObject. Things that exist in
// both realms have a twin, which PlaceObject makes and RemoveTwin takes away. SwitchRealm only
// starts the passage; TickSwitch carries it on and calls ChangeSides halfway, when Curtain is
// fully closed. TickMusic and PaintObjects derive sound and picture from the current realm's
// objects.
static constexpr float kSwitch = 0.35f, kWidest = 4, kAtDoor = 0.4f;
static constexpr int kRoomSize = 2;
static constexpr Color kOutsideSky{0.75f, 0.9f, 1, 1}, kInsideSky{0.29f, 0.2f, 0.42f, 1};

// --- Inventory

void Game::ToggleInventory() {
  inventory_.SetOpen(!inventory_.IsOpen());
  // The state has already changed here, so opening gets the higher pitch.
  PlaySound(kTool, inventory_.IsOpen() ? 1.2f : 0.8f);
}

void Game::ChooseItem(const Item& item) {
  if (!item) return;
  PlaySound(kTool, 1.3f);
  // An item without an object is a jelly. Jellies are drawn and need Mode::Draw, objects are put
  // down by hand in Mode::Normal.
  const bool isJelly = item.object == JObjectType::None;
  if (isJelly) ChooseType(item.jelly);
  inventory_.Select(item);
  SetMode(isJelly ? Mode::Draw : Mode::Normal);
}

// What leaves the inventory under a finger is in the hand.
void Game::PullFromInventory(Vector2 at) {
  const Item item = inventory_.Drag(at);
  // An empty item means that the finger pulled nothing out; hold_ then stays as it was.
  if (!item) return;
  ChooseItem(item);
  PlaySound(kGrab);
  if (const JObjectBlueprint* blueprint = BlueprintForType(item.object)) {
    // The object belongs to no realm yet. carried_ owns it until DropObject moves it out.
    carried_ = std::make_unique<JellyObject>(*blueprint);
    carriedAt_ = at;
    hold_ = Hold::kObject;
  } else {
    held_.Take(item.jelly, at);
    hold_ = Hold::kJelly;
  }
}

// New things fly into the chest.
void Game::Find(const Item& item, Vector2 at) {
  // Counted before the item is added, so that the comparison below can tell whether it went in as
  // a pattern.
  const size_t patterns = found_->PatternJellies.size();
  const bool isNew = found_->AddItem(item);
  if (!isNew) return;
  // The chest is refilled for mixtures too; they only miss the show and the sound.
  inventory_.Fill(*found_);
  if (found_->PatternJellies.size() != patterns) return;  // mixtures are collected quietly
  foundItem_.Show(item, at);
  PlaySound(kMagic);
}

void Game::AddItems(const AreaData& area) {
  for (int x = 0; x < area.Width(); ++x)
    for (int y = 0; y < area.Height(); ++y) {
      if (const Jelly jelly = area.JellyAt(x, y)) found_->AddItem(Item(jelly.CompoundType));
      // ObjectAt hands over an object of its own for the caller, which is gone again after its
      // type has been noted.
      if (const std::unique_ptr<JellyObject> object = area.ObjectAt(x, y))
        found_->AddItem(Item(object->Blueprint->Type));
    }
  inventory_.Fill(*found_);
}

// --- Carried things

void Game::CarryObject(Vector2 at) {
  // A resting object is lifted once the finger has moved or has stayed for more than a second. A
  // short, still touch is left to be a tap.
  if (!carried_ && touched_ && touched_->act == JellyObject::Act::Rest &&
      (hasMoved_ || Time::Now() - startTime_ > 1)) {
    // Needs the object still in place, as the twin is found by position. It has to go now, or the
    // other side would keep a thing that is in the hand here.
    RemoveTwin(*touched_);
    carriedAt_ = {touched_->Center().x, touched_->GetGridBounds().y + 0.5f};
    // The realm gives up ownership to carried_. touched_ is cleared in the same step, so nothing
    // treats the object as lying in the world any more.
    carried_ = Here().objects.TakeObject(*std::exchange(touched_, nullptr));
    PlaySound(kGrab);
  }
  if (!carried_) return;
  // Covers a share of the remaining way: a fifth per frame at 60 frames a second. The clamp keeps
  // a frame longer than 1/12 second from shooting past the finger.
  carriedAt_ += (at - carriedAt_) * Clamp01(Time::DeltaTime() * 12);
  carried_->Swing(Time::DeltaTime());
  PushView(at);
}

void Game::DropObject(Vector2 at) {
  // carried_ is empty from here on, whatever happens below. Over the inventory the object is
  // simply destroyed when this returns.
  std::unique_ptr<JellyObject> object = std::move(carried_);
  if (inventory_.Contains(at)) return PlaySound(kTool, 0.8f);
  // Goes left by half the width beyond one cell. An object 3 wide dropped at x 5.5 starts from
  // 4.5, in cell 4, and covers cells 4 to 6 with the finger over the middle one.
  object->GridPosition = CellOf(at - Vector2(static_cast<float>(object->Blueprint->Width - 1) / 2,
                                             0));  // its foot is where the finger is
  PlaceObject(std::move(object));
}

// One that would stand in somebody's way vanishes instead.
void Game::PlaceObject(std::unique_ptr<JellyObject> object) {
  const JObjectBlueprint& blueprint = *object->Blueprint;
  // Taken now, because the object is moved away before the puffs are made.
  const Vector2 middle = object->Center();
  if (blueprint.ColliderBehaviour == CollisionBehaviour::Blocking &&
      world_->characters.IsAnybodyIn(object->GetGridBounds())) {
    particles_.Puffs(middle, {1, 1, 1, 0.9f}, 10, 5);
    return PlaySound(kDelete);
  }
  // The twin is copied before the move, and before the platform and radio settings below, which
  // therefore apply to this side's object alone.
  if (blueprint.DoubleRealmObject)
    world_->NotCurrentRealm().objects.AddObject(std::make_unique<JellyObject>(*object));
  if (object->Is(JObjectType::MovingObject)) object->Platform.Begin(world_->PlayTime);
  // A new radio joins those in view: radioPlays_ is what TickMusic last found, so it doesn't start
  // silent beside one that plays.
  if (object->Is(JObjectType::Radio)) object->ToggleOn = radioPlays_;
  JellyObject* placed = Here().objects.AddObject(std::move(object));
  // Without a placed object there is nothing to bump, and no puffs or sound either.
  if (!placed) return;
  placed->Bump(-6);
  particles_.Puffs(middle, {1, 1, 1, 0.8f}, 5, 3);
  PlaySound(kPlace);
}

void Game::RemoveTwin(const JellyObject& object) {
  if (!object.Blueprint->DoubleRealmObject) return;
  JellyObject* twin = world_->NotCurrentRealm().objects.ObjectAt(object.Center());
  // Something else may stand at that place on the other side, so blueprint and position must both
  // match. Handlers are bound to the current realm alone, so this deletion doesn't come back to
  // OnObject.
  if (twin && twin->Blueprint == object.Blueprint && twin->GridPosition == object.GridPosition)
    world_->NotCurrentRealm().objects.DeleteObject(*twin, false);
}

// The first tap uses it, a second one takes it away.
void Game::TapObject(JellyObject& object, bool again) {
  // Only a resting object can be taken away; a second tap on one that is busy counts as use again.
  if (again && object.act == JellyObject::Act::Rest) return Here().objects.DeleteObject(object);
  if (object.Is(JObjectType::Door)) return SwitchRealm(&object);
  Here().objects.Tap(object);
  if (!object.Is(JObjectType::Radio)) return;
  // Runs after the tap and copies the resulting state to the radios in view, so that they agree.
  // Those out of view keep theirs.
  Here().objects.VisitObjects([&](JellyObject& other) {
    if (other.Is(JObjectType::Radio) && camera_.GetFrustum().Overlaps(other.GetGridBounds()))
      other.ToggleOn = object.ToggleOn;
  });
}

void Game::OnObject(JellyObject& object, ObjectEvent event) {
  const Vector2 middle = object.Center();
  const bool gone = event == ObjectEvent::Deleted || event == ObjectEvent::Collected ||
                    (event == ObjectEvent::Explosion && object.Is(JObjectType::Bomb));
  // The object is about to go, so a finger on it must let go or touched_ would dangle. An
  // explosion counts just for bombs; other things outlive theirs.
  if (gone && touched_ == &object) touched_ = nullptr;
  switch (event) {
    case ObjectEvent::Deleted:
      RemoveTwin(object);
      particles_.Puffs(middle, {1, 0.95f, 0.85f, 0.9f}, 9, 4);
      return PlaySound(kDelete, 0.8f);
    case ObjectEvent::Used:
      if (object.Is(JObjectType::Trumpet)) return PlaySound(kToot);
      if (object.Is(JObjectType::Toilet)) return PlaySound(kSplash, 0.7f);
      if (object.Is(JObjectType::Cloud_Thunder)) return PlaySound(kBoom, 0.7f);
      return PlaySound(kClick, object.ToggleOn ? 1.2f : 0.9f);
    case ObjectEvent::Fuse:
      return PlaySound(kFuse);
    case ObjectEvent::Rocket:
      return PlaySound(kRocket);
    case ObjectEvent::Collected:
      particles_.Stars(middle, {1, 0.8f, 0.4f, 1}, 9, 4);
      return PlaySound(kMunch);
    case ObjectEvent::Explosion: {
      // The burst is where the rocket has got to, not where the object stands.
      const Vector2 at = middle + object.RocketPosition();
      if (object.Is(JObjectType::Bomb))
        particles_.Explosion(at);
      else
        particles_.Firework(at);
      // Shakes seven columns, from three left to three right, two rows below the burst.
      for (int x = -3; x <= 3; ++x) view_.wobble.Push(CellOf(at) + Cell{x, -2}, 9);
      return PlaySound(kBoom, object.Is(JObjectType::Bomb) ? 1 : 1.4f);
    }
    default:
      return;
  }
}

// --- Radios: when all that are seen are off, the music is, too

void Game::TickMusic(float seconds) {
  const Rect view = camera_.GetFrustum();
  bool silent = false, dances = false;
  radioPlays_ = false;
  Here().objects.VisitObjects([&](const JellyObject& object) {
    // Any radio that is on sets radioPlays_, any that is off sets silent. One of each keeps the
    // music going, since silence needs silent without radioPlays_. With no radio in view both stay
    // false and the music plays.
    if (object.Is(JObjectType::Radio) && view.Overlaps(object.GetGridBounds()))
      (object.ToggleOn ? radioPlays_ : silent) = true;
  });
  world_->characters.VisitLoaded(
      [&](const JCharacterController& who) { dances |= who.IsDancing() && view.Overlaps(who.Bounds()); });
  music_.Tick(seconds,
              (Here().Id == Realm::kOutside ? m_OutsideMusic : m_InsideMusic).At(camera_.Position().y),
              silent && !radioPlays_, dances);
}

// --- To the other side

// With a door those who stand in it come along. Without one only the view changes.
void Game::SwitchRealm(JellyObject* door, int calledCharacter) {
  // A passage that is under way can't be started anew; a time of zero or more marks it as running.
  if (switchTime_ >= 0) return;
  tutorial_.AbortTutorial();
  switchTime_ = 0;
  switchDone_ = false;
  calledCharacter_ = calledCharacter;
  throughDoor_ = door != nullptr;
  if (door) {
    // The place is kept, not the pointer, because the sides change some frames later and the place
    // is needed on the other side as well.
    door_ = door->GridPosition;
    door->sinceUse = 0;
  }
  PlaySound(kDoor);
}

static void CarveRoom(Realm& inside, Cell door) {
  // Clears five columns and four rows, from the door's own row upwards. Only the base jelly of the
  // inside goes; anything else in the room stays.
  for (int y = 0; y <= kRoomSize + 1; ++y)
    for (int x = -kRoomSize; x <= kRoomSize; ++x)
      if (inside.jellies.JellyAt(door + Cell{x, y}).CompoundType ==
          SectionManager::InsideBaseJellyCompoundType)
        inside.jellies.RemoveJelly(door + Cell{x, y}, JellyChange::PickedUp);
}

void Game::ChangeSides() {
  // Both are fetched before the world switches, since Here() means the other realm afterwards.
  Realm &from = Here(), &to = world_->NotCurrentRealm();
  // A called character goes before the selected one. The id is kept because EnterRealm clears
  // selected_.
  const int selected = calledCharacter_ != NONE ? calledCharacter_ : selected_ ? selected_->Id() : NONE;
  if (throughDoor_) {
    if (to.Id == Realm::kInside) CarveRoom(to, door_);
    // The door is 1 by 2 cells and reaches 0.4 further on each side: at x 10 the frame spans 10 -
    // 0.4 to 11.4.
    const Rect frame = Grown({static_cast<float>(door_.x), static_cast<float>(door_.y), 1, 2}, kAtDoor);
    for (JCharacter& character : world_->characters.Characters) {
      const JCharacterController* controller =
          world_->characters.GetCharacterController(character.CharacterID);
      // Whoever is not loaded, is hidden or stands elsewhere stays behind, even if selected.
      if (!controller || controller->IsHidden() || !frame.Overlaps(controller->Bounds())) continue;
      // Changed in the character's data before EnterRealm, which loads characters for the new
      // realm. All who pass start at the door's foot, in the middle of its cell.
      character.CurrentRealm = to.Id;
      character.IsOnMovingPlatform = false;
      character.Position = CornerOf(door_) + Vector2(0.5f, 0);
    }
  }
  from.jellies.OnChanged = {};
  from.magic.OnLight = {};
  from.crumbles.OnCrack = {};
  from.objects.OnEvent = {};
  world_->SwitchRealm();
  // Wobble, particles and eyes belong to cells of the old side, so they are cleared before the new
  // one is entered.
  view_.Forget();
  particles_.StopAllParticleEffects();
  eyes_ = {};
  EnterRealm();
  // Uses the stored position of the called character. Without a call or a door the camera stays
  // where it was.
  if (calledCharacter_ != NONE)
    camera_.JumpTo(world_->characters.Characters[static_cast<size_t>(calledCharacter_)].Position +
                   Vector2(0, 1));
  else if (throughDoor_)
    camera_.JumpTo(CornerOf(door_) + Vector2(0.5f, 1.5f));
  // No controller means the character didn't come along, so leading it ends.
  if (JCharacterController* character =
          selected == NONE ? nullptr : world_->characters.GetCharacterController(selected))
    SelectCharacter(*character);
  else
    LeaveCharacterMode();
  Save();
}

void Game::TickSwitch(float seconds) {
  if (switchTime_ < 0) return;
  switchTime_ += seconds;
  // The exchange lets ChangeSides run once, in the first tick at or after 0.35 seconds. A single
  // frame longer than 0.7 seconds still changes sides before the passage ends.
  if (switchTime_ >= kSwitch && !std::exchange(switchDone_, true)) ChangeSides();
  if (switchTime_ >= 2 * kSwitch) switchTime_ = -1;
}

float Game::Curtain() const {
  // Rises from 0 to 1 and falls back: 0.5 at 0.175 seconds, 1 at 0.35, 0 at 0.7. The sides change
  // at the peak. A stronger flash of the photo booth wins.
  return std::max(Clamp01(m_PhotoBooth->Flash()),
                  switchTime_ < 0 ? 0 : 1 - std::abs(switchTime_ / kSwitch - 1));
}

void Game::ShowSky() {
  const bool outside = Here().Id == Realm::kOutside;
  ItsCamera().backgroundColor = outside ? kOutsideSky : kInsideSky;
  m_Sky->SetActive(outside);
}

// Painting and tapping share this spot, so moving the sign here moves both.
static Vector2 DoorSignOf(Vector2 foot) { return foot + Vector2(0, 2.65f); }

// While somebody stands in a door.
JellyObject* Game::DoorSignAt(Vector2 point) const {
  JellyObject* found = nullptr;
  Here().objects.VisitObjects([&](JellyObject& object) {
    // The test leaves out the sign's sway of 0.08. If several signs are that near, the last one
    // visited is taken; if none is, the result is null.
    const Rect place = object.GetGridBounds();
    if (object.Is(JObjectType::Door) && (DoorSignOf({place.Center().x, place.y}) - point).Length() < 0.55f &&
        world_->characters.IsAnybodyIn(Grown(place, kAtDoor)))
      found = &object;
  });
  return found;
}

// --- What is seen of them

void Game::PaintObjects() {
  const Rect view = Grown(camera_.GetFrustum(), 1);
  Here().sections.LoadSectionsIn(Grown(view, kWidest));  // with those whose things reach into the view
  Mesh &back = EmptyMesh(*behind_), &front = EmptyMesh(*things_);
  if (Here().Id == Realm::kOutside) WorldView::PaintSoil(back, camera_.GetFrustum());
  ObjectPainter painters[] = {ObjectPainter(front), ObjectPainter(back)};
  Here().objects.VisitObjects([&](const JellyObject& object) {
    const Rect place = object.GetGridBounds();
    const Vector2 foot{place.Center().x, place.y};
    const bool isMoving = object.Is(JObjectType::MovingObject);
    // A moving object can be far from its own place, so it gets four units more before it is
    // skipped.
    if (!Grown(view, isMoving ? 4.0f : 0.0f).Overlaps(place)) return;
    // Index 1 is the mesh behind, 0 the one in front. Platforms and door signs go to the front in
    // any case.
    painters[object.Blueprint->BackgroundObject ? 1 : 0].Paint(object, foot);
    if (isMoving) painters[0].PaintPlatform(object, foot, hold_ == Hold::kPlatform && touched_ == &object);
    if (object.Is(JObjectType::Door) && world_->characters.IsAnybodyIn(Grown(place, kAtDoor)))
      PaintDoorSign(front, foot);
  });
  Show(back);
  Show(front);
}

// Somebody stands in the door: a tap on it lets them through.
void Game::PaintDoorSign(Mesh& mesh, Vector2 foot) {
  Pictures::FlatPainter painter(mesh);
  const Vector2 at = DoorSignOf(foot) + Vector2(0, 0.08f * std::sin(static_cast<float>(Time::Now()) * 5));
  painter.Triangle(at + Vector2(-0.16f, -0.36f), at + Vector2(0.16f, -0.36f), at + Vector2(0, -0.62f),
                   {1, 1, 1, 1});
  // The order matters: the smaller coloured disc covers the white one except for a rim, and the
  // arrow lies on top.
  painter.Disc(at, {0.44f, 0.44f}, {1, 1, 1, 1});
  painter.Disc(at, {0.36f, 0.36f}, {0.91f, 0.36f, 0.62f, 1});
  painter.Line(at + Vector2(-0.18f, 0), at + Vector2(0.1f, 0), 0.11f, 0.11f, {1, 1, 1, 1});
  painter.Triangle(at + Vector2(0.02f, 0.18f), at + Vector2(0.02f, -0.18f), at + Vector2(0.24f, 0),
                   {1, 1, 1, 1});
}

}  // namespace Jiggum

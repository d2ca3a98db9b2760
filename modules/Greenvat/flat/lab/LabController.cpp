/*
 * Runs the room with an OnStart that builds everything and an OnFrame that lets it live, moves the
 * camera, poses the machines and paints two layers. A finger has one target: Touch picks it for
 * touched_, OnFingerHeld drives it, and OnFingerUp releases and forgets it. The current plant ties
 * these together: the camera follows it, taps on the floor send it somewhere, and the fly and the
 * spider are told where it is. While the tutorial plays, new touches are ignored and that plant
 * isn't painted.
 */
#include "modules/Greenvat/flat/lab/LabController.h"

#include <algorithm>
#include <utility>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr size_t kMostResidents = 7;
static constexpr int kFlyInterval = 5, kVenusFlytrap = 58;
static constexpr float kHalfRoom = 15.5f, kShelfHalfWidth = 1.95f, kBesideShelf = 2.95f,
                       kStationHeight = 2.9f;
static constexpr float kTapTime = 0.3f, kSlide = 0.3f, kEdge = 0.6f;
static constexpr const char* kChartScene = "ChartScene";
static constexpr Vector2 kCanHome{-9, -0.5f}, kClockPlace{-14.5f, 1.5f}, kSpiderPlace{14.5f, 1.8f};
static constexpr Color kFloor{0.89f, 0.71f, 0.50f, 1}, kFloorShade{0.66f, 0.46f, 0.30f, 0.7f},
    kFloorLight{0.95f, 0.80f, 0.62f, 1};
static constexpr Color kWood{0.80f, 0.56f, 0.33f, 1}, kIron{0.25f, 0.45f, 0.36f, 1};

void LabController::Fields(FieldVisitor& f) {
  SceneController::Fields(f);
  f("m_Shelves", m_Shelves), f("m_Plants", m_Plants), f("m_WorkStations", m_WorkStations);
}

// --- Entering

void LabController::OnStart() {
  SceneController::OnStart();
  room_.left = 0.5f - kHalfRoom;
  room_.right = kHalfRoom - 0.5f;
  BuildShelves();
  const Surroundings around{Species(), Sounds(), room_, particles_};
  pots_.emplace(around, Data());
  can_.emplace(Sounds(), particles_, kCanHome, room_.ceiling - 0.6f);
  can_->SetTimeReference(Data().GetWateringCanTimeReference(), Timestamp::Now());
  toys_.emplace(around);
  residents_.emplace(around);
  MakeResidents();
  SetUpCreatures();
  chartOpener_.emplace(Sounds(), Game().previousLoadedSceneName == kChartScene);
  if (!Data().HasSeenTutorial()) ShowTutorial();
  // This sets the range that SetPosition clamps to. Before it, both ends are 0, and the view would
  // start at 0 wherever the plant is.
  MoveCamera(0);
  camera_.SetPosition(residents_->Current().position.x);
}

void LabController::BuildShelves() {
  // One shelf for each machine, in the same order: PlayTutorial and PoseStations take
  // room_.shelves[i] for m_WorkStations[i].
  for (const LabWorkStation& station : m_WorkStations) {
    const Vector3 foot = station.picture->LocalPosition();
    LabShelf shelf;
    shelf.x = foot.x;
    shelf.top = foot.y;
    shelf.halfWidth = kShelfHalfWidth;
    room_.shelves.push_back(shelf);
  }
}

// Who comes back from a machine hops down from its shelf.
void LabController::MakeResidents() {
  for (int32_t id : Data().Residents(kMostResidents)) {
    const PlantSaveData* data = Data().GetDataForPlantId(id);
    residents_->Add(data ? *data : CurrentPlant());
  }
  // Current() is the front of the list, so at least one resident has to be there by now.
  CharacterPlant& current = residents_->Current();
  current.position = {0, -3.7f};
  // Taken out and set to None in one step, so the next visit doesn't get the effect again.
  current.effect = std::exchange(Game().savedNurtureEffect, NurtureEffectType::None);
  for (const LabWorkStation& station : m_WorkStations) {
    if (station.toolScene != Game().previousLoadedSceneName) continue;
    const Vector3 foot = station.picture->LocalPosition();
    current.position = {foot.x + 1.4f, foot.y + 0.3f};
    current.Jump({});
    residents_->LetCurrentWalk(1.2f);
  }
  current.Tick(0);
  current.reactor.React(ReactionEnum::Hello, 0.9f);
  if (const PlantSaveData* parent = Data().GetDataForPlantId(Game().seedlingParent))
    residents_->MakeSeedlings(*parent, Game().numberOfSeedlings);
  for (CharacterPlant* plant : residents_->All()) Watch(*plant);
}

void LabController::Watch(CharacterPlant& plant) {
  // Keeps a reference to the plant. Choose may reorder the residents, but each one sits behind its
  // own unique_ptr and doesn't move.
  plant.onFootstep = [this, &plant](Vector2 at) {
    toys_->OnCharacterFootstep(at, plant);
    if (plant.effect == NurtureEffectType::Wet && Random::Value() < 0.12f) toys_->AddToyFromWetness(at);
  };
  plant.onCeilingSmashed = [this] {
    can_->CeilingSmashed();
    camera_.Shake();
  };
}

// The fly comes with every fifth visit, and always to the one that eats it.
void LabController::SetUpCreatures() {
  clock_.emplace(kClockPlace);
  spider_.emplace(kSpiderPlace, room_.ceiling + 0.5f);
  const bool isHunted = residents_->Current().view.Species().type == kVenusFlytrap;
  // A current flytrap leaves the counter alone. Otherwise visits 1 to 4 end here without a fly_,
  // and the fifth goes on and sets it back to 0. The counter is static, so it outlives the
  // controller.
  if (!isHunted && ++flyAppearCount_ < kFlyInterval) return;
  if (!isHunted) flyAppearCount_ = 0;
  std::vector<Vector2> perches;
  for (const LabShelf& shelf : room_.shelves)
    for (float side : {-0.9f, 0.9f})
      perches.emplace_back(shelf.x + side * shelf.halfWidth, shelf.top + 0.12f);
  fly_.emplace(Sounds(), std::move(perches), isHunted);
}

// --- The first time

// From left to right, by the can as well. The plant isn't there yet.
void LabController::ShowTutorial() {
  Data().SetHasSeenTutorial(true);
  residents_->Current().position.x = kBesideShelf;
  std::vector<float> stops{kCanHome.x};
  for (const LabShelf& shelf : room_.shelves) stops.push_back(shelf.x);
  std::ranges::sort(stops);
  // Added after the sort, so it is last even with a shelf further right: shelves at -5 and 5 give
  // -9, -5, 5, 2.95.
  stops.push_back(kBesideShelf);
  tutorial_.ShowTutorial(stops);
}

void LabController::PlayTutorial(float seconds) {
  const std::optional<size_t> reached = tutorial_.Tick(seconds);
  camera_.SetPosition(tutorial_.Position());
  if (reached) {
    // Each stop multiplies the value by 2^(1/6), about 1.12, as a whole tone does: 1 at stop 0, 2
    // at stop 6.
    Sounds().Play("Present", std::pow(2.0f, static_cast<float>(*reached) / 6));
    for (size_t i = 0; i < m_WorkStations.size(); ++i) {
      if (std::abs(room_.shelves[i].x - tutorial_.Position()) > 0.5f) continue;
      // Only a starting point: PoseStations eases the scale back to normal from the same frame on.
      m_WorkStations[i].picture->SetLocalScale({1.22f, 0.76f, 1});
      room_.shelves[i].Shake(70);
    }
  }
  if (tutorial_.IsPlayingTutorial()) return;
  CharacterPlant& current = residents_->Current();
  current.position.y = room_.ceiling - current.view.Height();
  current.Jump({});
  current.reactor.React(ReactionEnum::Hello, 1.6f);
  particles_.Confetti(current.position + Vector2(0, 1), 24, 4, 1);
  Sounds().Play("Pop");
}

// --- The finger

void LabController::OnFingerDown(const Finger& finger) {
  if (tutorial_.IsPlayingTutorial()) return;
  touchStart_ = screenBefore_ = finger.screen;
  touchTime_ = 0;
  slid_ = false;
  touched_ = Touch(finger.at);
}

// Who is asked first gets it.
LabController::Touched LabController::Touch(Vector2 at) {
  if (chartOpener_->Contains(at)) return chartOpener_->Grab(at), Touched::Chart;
  if (toys_->Ball().Contains(at)) return toys_->Ball().Grab(at), Touched::Ball;
  // held_ is set together with Touched::Plant, as pressedPot_ is with Pot and pressed_ with
  // Station. The later steps follow a pointer only under its own value, without a null check.
  if ((held_ = residents_->At(at))) return held_->OnTouchStart(at), Touched::Plant;
  if (can_->Contains(at)) return can_->Grab(at), Touched::Can;
  if (residents_->Seedlings().HasSeedlings() && (pressedPot_ = pots_->At(at))) {
    pressedPot_->Bounce();
    Sounds().Play("Press");
    return Touched::Pot;
  }
  if (pots_->Poke(at)) return Touched::Room;
  if ((pressed_ = StationAt(at))) return Sounds().Play("Press"), Touched::Station;
  return Touched::Room;
}

LabWorkStation* LabController::StationAt(Vector2 point) {
  for (LabWorkStation& station : m_WorkStations) {
    const Vector2 way = point - station.picture->LocalPosition().XY();
    if (std::abs(way.x) < 1.45f && way.y > -0.3f && way.y < kStationHeight) return &station;
  }
  return nullptr;
}

void LabController::OnFingerHeld(const Finger& finger) {
  touchTime_ += Time::DeltaTime();
  // Both points go through the same camera, so a view that moves under a resting finger doesn't
  // count as a slide. Once true, it stays true for this touch.
  slid_ = slid_ || Distance(WorldAt(finger.screen), WorldAt(touchStart_)) > kSlide;
  for (CharacterPlant* plant : residents_->All())
    if (plant != held_) plant->reactor.LookAt(finger.at, 0, 1, 1.2f);
  pots_->LookAt(finger.at);
  switch (touched_) {
    case Touched::Nothing:
      break;
    case Touched::Chart:
      chartOpener_->Drag(finger.at);
      break;
    case Touched::Ball:
      toys_->Ball().Drag(finger.at);
      break;
    case Touched::Plant:
      held_->OnTouchUpdate(finger.at);
      break;
    case Touched::Can:
      can_->Drag(finger.at);
      break;
    case Touched::Pot:
      break;
    case Touched::Station:
      HoldStation(finger.at);
      break;
    case Touched::Room:
      HoldRoom(finger);
      break;
  }
  // Set again in each held frame, so the view rests as long as the finger stays and half a second
  // longer.
  if (touched_ == Touched::Chart || touched_ == Touched::Pot || touched_ == Touched::Station)
    camera_.StallCamera(0.5f);
  // Last, because HoldRoom still needs the place of the frame before. MoveCamera reads it later
  // for what is carried.
  screenBefore_ = finger.screen;
}

// Who slides over it at once wants to see the rest of the room.
void LabController::HoldStation(Vector2 at) {
  if (slid_ && touchTime_ < kTapTime) {
    // Release looks at touched_, which is Room from now on, and wouldn't let the machine up.
    pressed_->press = 0;
    touched_ = Touched::Room;
    return;
  }
  const bool isOn = StationAt(at) == pressed_;
  // A press above 0 tells that the finger was on it in the last frame, so this sounds only on a
  // change. Touch has already sounded for the first press, hence the wait of 0.3 s.
  if (isOn != (pressed_->press > 0) && touchTime_ > kTapTime) Sounds().Play(isOn ? "Press" : "Release");
  pressed_->press = isOn ? std::max(pressed_->press, 0.01f) : 0;
}

// A slide moves the view. Who only rests on the floor is followed.
void LabController::HoldRoom(const Finger& finger) {
  const bool pans = camera_.GetState() == LabCameraController::State::Panning;
  // A slide within the first 0.3 s pans, and one that leaves the floor does so at any time. A
  // slower one on the floor steers the plant. Once begun, a pan goes on until the finger lifts.
  const bool begins = slid_ && (touchTime_ < kTapTime || !IsFloor(finger.at));
  if (pans || begins)
    camera_.Pan(WorldAt(screenBefore_).x - WorldAt(finger.screen).x, Time::DeltaTime());
  else if (touchTime_ > kTapTime && IsFloor(finger.at)) {
    residents_->Current().SetTarget(finger.at, true);
    bulgeAt_ = finger.at;
    isSteered_ = true;
  }
}

void LabController::OnFingerUp(const Finger& finger, bool cancelled) {
  Release(finger, !slid_ && touchTime_ < kTapTime && !cancelled, cancelled);
  touched_ = Touched::Nothing;
  held_ = nullptr;
}

void LabController::Release(const Finger& finger, bool tapped, bool cancelled) {
  switch (touched_) {
    case Touched::Nothing:
      break;
    case Touched::Chart:
      chartOpener_->Release(tapped);
      break;
    case Touched::Ball:
      toys_->Ball().Release();
      break;
    case Touched::Plant:
      held_->OnTouchEnd(tapped);
      // Who was touched last is the one that goes to the machines.
      if (residents_->Choose(*held_)) Data().SetCurrentPlantId(held_->view.Data().id);
      break;
    case Touched::Can:
      can_->Release();
      break;
    case Touched::Pot: {
      if (cancelled || !pressedPot_->IsPot(finger.at)) break;
      const float time =
          pots_->MoveSeedlingsToPot(residents_->Seedlings(), Game().seedlingParent, *pressedPot_);
      // They are in the pot now. MakeResidents would make them again on the next visit if the
      // number stayed.
      Game().numberOfSeedlings = 0;
      residents_->Current().reactor.LookAtThenReact(pressedPot_->Rim(), ReactionEnum::StationLike, 0, time);
      break;
    }
    case Touched::Station:
      // HoldStation sets press to 0 when the finger leaves the machine, so lifting it elsewhere
      // goes nowhere.
      if (!cancelled && pressed_->press > 0) {
        Sounds().Play("Select");
        TransitionTo(pressed_->toolScene);
      }
      pressed_->press = 0;
      break;
    case Touched::Room:
      ReleaseRoom(finger.at, tapped);
      break;
  }
}

void LabController::ReleaseRoom(Vector2 at, bool tapped) {
  if (camera_.GetState() == LabCameraController::State::Panning) return camera_.EndPan();
  if (!tapped || !IsFloor(at)) return;
  residents_->Current().SetTarget(toys_->GetClosestToy(at, 0.8f).value_or(at));
  particles_.Splash(at, 5, 0.9f, {1, 1, 1, 0.7f}, 2);
  camera_.ForceFollow();
}

// --- Each frame

void LabController::OnFrame() {
  SceneController::OnFrame();
  const float seconds = Time::DeltaTime();
  // The camera comes after Live, to follow where the plant is now, and PoseStations needs the tilt
  // that the shelves got there.
  Live(seconds);
  MoveCamera(seconds);
  PoseStations(seconds);
  PaintWall();
  PaintPlants();
}

void LabController::Live(float seconds) {
  residents_->Tick(seconds, tutorial_.IsPlayingTutorial());
  toys_->Tick(seconds, residents_->All());
  pots_->Notice(residents_->All());
  pots_->Tick(seconds);
  can_->Tick(seconds, pots_->Pots());
  // Saved while the can isn't full. OnStart hands it back together with the present time, which
  // lets the can count the time between visits.
  if (can_->Level() < 1) Data().SetWateringCanTimeReference(can_->TimeReference(Timestamp::Now()));
  const Vector2 head = residents_->Current().view.Middle();
  clock_->Tick(seconds);
  spider_->Tick(seconds, head);
  HuntFly(seconds);
  for (LabShelf& shelf : room_.shelves) shelf.Tick(seconds);
  particles_.Tick(seconds);
  FollowCamera(seconds);
  // HoldRoom has to set isSteered_ anew in each frame, or the bulge sinks back.
  bulge_ = Lerp(bulge_, std::exchange(isSteered_, false) ? 1 : 0, seconds * 9);
}

// Flytraps gape at it, and snap when it has been near for long enough.
void LabController::HuntFly(float seconds) {
  if (!fly_) return;
  fly_->Tick(seconds, residents_->Current().view.Middle());
  for (CharacterPlant* plant : residents_->All()) {
    if (plant->view.Species().type != kVenusFlytrap) continue;
    const Vector2 mouth = plant->view.Mouth();
    // A flytrap busy with a reaction doesn't gape, and so can't catch: IsCaught gets its seconds
    // only from those that do.
    plant->view.gapes = fly_->IsNear(mouth) && !plant->reactor.IsPlaying();
    if (!plant->view.gapes) continue;
    plant->reactor.LookAt(fly_->Position(), 0, 1, 0.3f);
    if (!fly_->IsCaught(seconds)) continue;
    plant->view.gapes = false;
    plant->reactor.React(ReactionEnum::Eat);
    plant->voice.PlayVoice(VoiceEffect::Eating);
    particles_.Confetti(mouth, 8, 2, 0.5f);
  }
}

// The current plant comes after a view that was moved away from it.
void LabController::FollowCamera(float seconds) {
  CharacterPlant& current = residents_->Current();
  // Not while Following, as the view then comes to the plant by itself. With the view resting at 6
  // and the plant at 0, the 6 between them is over 4, and after half a second it walks to 6.
  const bool isAway = std::abs(current.position.x - camera_.Position()) > 4 &&
                      camera_.GetState() != LabCameraController::State::Following;
  awayFromCamera_ = isAway && !current.HasTouch() ? awayFromCamera_ + seconds : 0;
  if (awayFromCamera_ > 0.5f && !current.IsInAirState())
    current.SetTarget({camera_.Position(), current.position.y}, true);
}

void LabController::MoveCamera(float seconds) {
  // A view that shows 8 to either side may go 7.5 from the middle. One wider than the room gets 0
  // and stays in the middle.
  const float halfHeight = ItsCamera().orthographicSize, half = halfHeight * ItsCamera().Aspect(),
              most = std::max(0.0f, kHalfRoom - half);
  camera_.SetRange(-most, most);
  if (tutorial_.IsPlayingTutorial()) PlayTutorial(seconds);
  float followed = residents_->Current().position.x;
  if (touched_ == Touched::Plant || touched_ == Touched::Ball || touched_ == Touched::Can) {
    // What is carried to the edge of the view moves it.
    const float away = (WorldAt(screenBefore_).x - camera_.Position()) / half;
    // Up to 0.6 of the way to the edge nothing moves. At 0.8 it is (0.8 - 0.6) / 0.4 = 0.5, so the
    // view heads for a point 3 units on; at the edge, 6.
    followed = camera_.Position() + 6 * Sign(away) * Clamp01((std::abs(away) - kEdge) / (1 - kEdge));
    camera_.ForceFollow();
  }
  const Vector2 middle(camera_.Tick(seconds, followed), camera_.ShakeNow());
  ItsCamera().Owner().SetLocalPosition({middle, ItsCamera().Owner().LocalPosition().z});
  chartOpener_->Tick(seconds, middle, {half, halfHeight});
  if (chartOpener_->IsOpen()) TransitionTo(kChartScene);
}

void LabController::PoseStations(float seconds) {
  for (size_t i = 0; i < m_WorkStations.size(); ++i) {
    LabWorkStation& station = m_WorkStations[i];
    LabShelf& shelf = room_.shelves[i];
    shelf.isPressed = station.press > 0;
    if (station.press > 0) station.press = MoveTowards(station.press, 1, seconds * 5);
    const Vector3 wanted(1 + 0.07f * station.press, 1 - 0.1f * station.press, 1);
    station.picture->SetLocalScale(Lerp(station.picture->LocalScale(), wanted, seconds * 14));
    station.picture->SetLocalEulerAngles({0, 0, shelf.tilt});
  }
}

// --- What is seen

void LabController::PaintWall() {
  PlantPainter painter(*m_Shelves);
  for (const LabShelf& shelf : room_.shelves) {
    for (float side : {-1.0f, 1.0f}) {
      const Vector2 foot(shelf.x + side * shelf.halfWidth * 0.7f, shelf.top);
      painter.Limb(foot - Vector2(0, 0.1f), foot - Vector2(0, 0.5f), foot - Vector2(side * 0.42f, 0.62f),
                   0.14f, 0.1f, kIron);
    }
    // The dark board is 0.34 high and the light one over it 0.18, so a dark band of 0.16 is left
    // below.
    painter.Box({shelf.x, shelf.top - 0.17f}, {shelf.halfWidth, 0.17f}, 0.1f, Darker(kWood, 0.3f),
                shelf.tilt);
    painter.Box({shelf.x, shelf.top - 0.09f}, {shelf.halfWidth, 0.09f}, 0.08f, kWood, shelf.tilt);
  }
  clock_->Paint(painter);
  spider_->Paint(painter);
  pots_->PaintMeter(painter);
  pots_->Paint(painter, residents_->Seedlings().HasSeedlings());
  if (!can_->IsHeld()) can_->Paint(painter);
  painter.Show();
}

// The floor is soft below the finger that the plant follows.
void LabController::PaintBulge(PlantPainter& painter) const {
  if (bulge_ < 0.02f) return;
  const Vector2 size = Vector2(1.15f, 0.4f) * bulge_;
  painter.Spot(bulgeAt_ - Vector2(0, 0.07f * bulge_), size, kFloorShade);
  painter.Spot(bulgeAt_ + Vector2(0, 0.05f * bulge_), size * 0.96f, kFloor);
  painter.Spot(bulgeAt_ + Vector2(-0.25f, 0.16f) * bulge_, size * 0.45f, kFloorLight);
}

// From the back to the front, each toy between those who are behind it and those who are before it.
void LabController::PaintPlants() {
  std::vector<CharacterPlant*> order = residents_->All();
  if (tutorial_.IsPlayingTutorial()) order.erase(order.begin());
  // A higher GroundY is further back. -100 puts a touched plant in front of the others.
  auto depth = [](const CharacterPlant* plant) { return plant->HasTouch() ? -100 : plant->GroundY(); };
  std::ranges::stable_sort(order, std::greater(), depth);
  PlantPainter painter(*m_Plants);
  PaintBulge(painter);
  // All shadows first, so none falls over a plant.
  for (const CharacterPlant* plant : order) plant->view.PaintShadow(painter, plant->GroundY());
  float far = 100;
  for (const CharacterPlant* plant : order) {
    // With plants at -3 and -4, this asks for the toys from 100 to -3, then from -3 to -4. The
    // call after the loop takes the rest down to -100.
    toys_->Paint(painter, far, depth(plant));
    far = depth(plant);
    plant->Paint(painter);
  }
  toys_->Paint(painter, far, -100);
  toys_->PaintInAir(painter);
  pots_->PaintSeedlings(painter);
  if (can_->IsHeld()) can_->Paint(painter);
  particles_.Paint(painter);
  if (fly_) fly_->Paint(painter);
  if (!tutorial_.IsPlayingTutorial()) chartOpener_->Paint(painter);
  painter.Show();
}

}  // namespace Greenvat::Flat

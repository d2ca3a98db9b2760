#include "modules/Greenvat/lab/LabController.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Greenvat {

static constexpr size_t kMostResidents = 7;
static constexpr float kHalfRoom = 15.5f, kShelfHalfWidth = 1.95f, kTapTime = 0.3f, kSlide = 0.3f,
                       kStationHeight = 2.9f;
static constexpr float kFirstPot = -3, kPotStep = 6, kPotFloor = -2.62f, kPottingTime = 1;
static constexpr Vector2 kClockPlace{-14.5f, 1.5f}, kSpiderPlace{14.5f, 1.8f};
static constexpr float kBesideShelf = 2.95f;
static constexpr int kFlyInterval = 5;
static constexpr const char* kChartScene = "ChartScene";
static constexpr Vector2 kCanHome{-9, -0.5f};
static constexpr Color kWood{0.80f, 0.56f, 0.33f, 1}, kIron{0.25f, 0.45f, 0.36f, 1};

void LabController::Fields(FieldVisitor& f) {
  SceneController::Fields(f);
  f("m_Shelves", m_Shelves), f("m_Plants", m_Plants), f("m_WorkStations", m_WorkStations);
}

void LabController::OnStart() {
  SceneController::OnStart();
  room_.left = 0.5f - kHalfRoom, room_.right = kHalfRoom - 0.5f;
  BuildShelves();
  SetUpPots();
  MakeResidents();
  toys_.emplace(Surroundings{Species(), Sounds(), room_, particles_});
  for (CharacterPlant* plant : AllPlants()) Watch(*plant);
  savedNurtureEffect = NurtureEffectType::None;
  SetUpCreatures();
  chartOpener_.emplace(Sounds(), previousLoadedSceneName == kChartScene);
  MoveCamera(0);
  camera_.SetPosition(Current().position.x);
  if (!Data().HasSeenTutorial()) ShowTutorial();
}

// The fly comes with every fifth visit.
void LabController::SetUpCreatures() {
  clock_.emplace(kClockPlace);
  spider_.emplace(kSpiderPlace, room_.ceiling + 0.5f);
  if (++flyAppearCount_ < kFlyInterval) return;
  flyAppearCount_ = 0;
  fly_.emplace(Sounds(), Vector2(room_.left, 3));
}

// --- The first time

// From left to right, by the can as well. The plant isn't there yet.
void LabController::ShowTutorial() {
  Data().SetHasSeenTutorial(true);
  Current().position.x = kBesideShelf;
  std::vector<float> stops{kCanHome.x};
  for (const LabWorkStation& station : m_WorkStations) stops.push_back(station.picture->LocalPosition().x);
  std::ranges::sort(stops);
  stops.push_back(Current().position.x);
  tutorial_.ShowTutorial(stops);
}

void LabController::PlayTutorial(float seconds) {
  const std::optional<size_t> reached = tutorial_.Tick(seconds);
  camera_.SetPosition(tutorial_.Position());
  if (reached) {
    Sounds().Play("Present", std::pow(2.0f, static_cast<float>(*reached) * 2 / 12));
    for (size_t i = 0; i < m_WorkStations.size(); ++i)
      if (std::abs(room_.shelves[i].x - tutorial_.Position()) < 0.5f)
        m_WorkStations[i].picture->SetLocalScale({1.22f, 0.76f, 1}), room_.shelves[i].Shake(70);
  }
  if (tutorial_.IsPlayingTutorial()) return;
  Current().position.y = room_.ceiling - Current().view.Height();
  Current().Jump({});
  Current().reactor.React(ReactionEnum::Hello, 1.6f);
  particles_.Confetti(Current().position + Vector2(0, 1), 24, 4, 1);
  Sounds().Play("Pop");
}

void LabController::BuildShelves() {
  for (const LabWorkStation& station : m_WorkStations) {
    const Vector3 foot = station.picture->LocalPosition();
    LabShelf shelf;
    shelf.x = foot.x, shelf.top = foot.y, shelf.halfWidth = kShelfHalfWidth;
    room_.shelves.push_back(shelf);
  }
}

void LabController::SetUpPots() {
  for (PotSaveData& save : Data().Pots()) {
    pots_.emplace_back(Species(), Sounds(), save,
                       Vector2(kFirstPot + kPotStep * static_cast<float>(save.potID), kPotFloor));
    pots_.back().Setup(save.plantID ? Data().GetDataForPlantId(save.plantID) : nullptr);
  }
  can_.emplace(Sounds(), particles_, kCanHome, room_.ceiling - 0.6f);
  can_->SetTimeReference(Data().GetWateringCanTimeReference(), Timestamp::Now());
}

// Who comes back from a machine hops down from its shelf.
void LabController::MakeResidents() {
  const Surroundings around{Species(), Sounds(), room_, particles_};
  for (int32_t id : Data().Residents(kMostResidents)) {
    const PlantSaveData* data = Data().GetDataForPlantId(id);
    if (!data) data = &CurrentPlant();
    const float side = residents_.size() % 2 ? -1.0f : 1.0f;
    const Vector2 at(side * Random::Range(2.0f, 8.5f), Random::Range(room_.floorNear, room_.floorFar));
    residents_.push_back({std::make_unique<CharacterPlant>(around, *data, at), Random::Range(1.0f, 6.0f)});
  }
  CharacterPlant& current = Current();
  current.position = {0, -3.7f};
  current.effect = savedNurtureEffect;
  for (const LabWorkStation& station : m_WorkStations) {
    if (station.toolScene != previousLoadedSceneName) continue;
    const Vector3 foot = station.picture->LocalPosition();
    current.position = {foot.x + 1.4f, foot.y + 0.3f};
    current.Jump({});
    residents_.front().nextWalk = 1.2f;
  }
  current.Tick(0);
  current.reactor.React(ReactionEnum::Hello, 0.9f);
  if (const PlantSaveData* parent = Data().GetDataForPlantId(seedlingParent))
    seedlings_.Init(around, *parent, {SeedlingParent().position.x, -3.9f}, numberOfSeedlings);
}

void LabController::Watch(CharacterPlant& plant) {
  plant.onFootstep = [this, &plant](Vector2 at) {
    toys_->OnCharacterFootstep(at, plant);
    if (plant.effect == NurtureEffectType::Wet && Random::Value() < 0.12f) toys_->AddToyFromWetness(at);
  };
  plant.onCeilingSmashed = [this] { can_->CeilingSmashed(), camera_.Shake(); };
}

const CharacterPlant& LabController::SeedlingParent() const {
  for (const Resident& resident : residents_)
    if (resident.plant->view.Data().id == seedlingParent) return *resident.plant;
  return Current();
}

std::vector<CharacterPlant*> LabController::AllPlants() const {
  std::vector<CharacterPlant*> all;
  for (const Resident& resident : residents_) all.push_back(resident.plant.get());
  for (CharacterPlant* seedling : seedlings_.Seedlings()) all.push_back(seedling);
  return all;
}

void LabController::OnFrame() {
  SceneController::OnFrame();
  const float seconds = Time::DeltaTime();
  Live(seconds);
  MoveCamera(seconds);
  PoseStations(seconds);
  Paint();
}

// --- The finger

// The one in front; the current plant before all others.
CharacterPlant* LabController::PlantAt(Vector2 point) const {
  CharacterPlant* found = nullptr;
  for (CharacterPlant* plant : AllPlants()) {
    if (!plant->view.Contains(point)) continue;
    if (plant == &Current()) return plant;
    if (!found || plant->position.y < found->position.y) found = plant;
  }
  return found;
}

LabWorkStation* LabController::StationAt(Vector2 point) {
  for (LabWorkStation& station : m_WorkStations) {
    const Vector2 way = point - station.picture->LocalPosition().XY();
    if (std::abs(way.x) < 1.45f && way.y > -0.3f && way.y < kStationHeight) return &station;
  }
  return nullptr;
}

void LabController::OnFingerDown(const Finger& finger) {
  if (tutorial_.IsPlayingTutorial()) return;
  touchStart_ = screenBefore_ = finger.screen, touchTime_ = 0, slid_ = false;
  if (chartOpener_->Contains(finger.at)) {
    touched_ = Touched::Chart;
    chartOpener_->Grab(finger.at);
  } else if (toys_->Ball().Contains(finger.at)) {
    touched_ = Touched::Ball;
    toys_->Ball().Grab(finger.at);
  } else if ((held_ = PlantAt(finger.at))) {
    touched_ = Touched::Plant;
    held_->OnTouchStart(finger.at);
  } else if (can_->Contains(finger.at)) {
    touched_ = Touched::Can;
    can_->Grab(finger.at);
  } else if (seedlings_.HasSeedlings() && (pressedPot_ = PotAt(finger.at))) {
    touched_ = Touched::Pot;
    pressedPot_->Bounce(), Sounds().Play("Press");
  } else if ((pressed_ = StationAt(finger.at))) {
    touched_ = Touched::Station;
    Sounds().Play("Press");
  } else {
    touched_ = Touched::Room;
    for (PottedPlant& pot : pots_)
      if (pot.Poke(finger.at)) break;
  }
}

PottedPlant* LabController::PotAt(Vector2 point) {
  auto pot = std::ranges::find_if(pots_, [&](const PottedPlant& each) { return each.IsPot(point); });
  return pot == pots_.end() ? nullptr : &*pot;
}

void LabController::OnFingerHeld(const Finger& finger) {
  touchTime_ += Time::DeltaTime();
  slid_ = slid_ || Distance(WorldAt(finger.screen), WorldAt(touchStart_)) > kSlide;
  for (CharacterPlant* plant : AllPlants())
    if (plant != held_) plant->reactor.LookAt(finger.at, 1.2f);
  for (PottedPlant& pot : pots_) pot.LookAt(finger.at);
  switch (touched_) {
    case Touched::Plant:
      held_->OnTouchUpdate(finger.at);
      break;
    case Touched::Station: {
      const bool isOn = StationAt(finger.at) == pressed_;
      if (isOn != (pressed_->press > 0)) Sounds().Play(isOn ? "Press" : "Release");
      pressed_->press = isOn ? std::max(pressed_->press, 0.01f) : 0;
      camera_.StallCamera(0.5f);
      break;
    }
    case Touched::Chart:
      chartOpener_->Drag(finger.at), camera_.StallCamera(0.5f);
      break;
    case Touched::Ball:
      toys_->Ball().Drag(finger.at);
      break;
    case Touched::Can:
      can_->Drag(finger.at);
      break;
    case Touched::Pot:
      camera_.StallCamera(0.5f);
      break;
    case Touched::Room:
      HoldRoom(finger);
      break;
    case Touched::Nothing:
      break;
  }
  screenBefore_ = finger.screen;
}

// A slide moves the view. Who only rests on the floor is followed.
void LabController::HoldRoom(const Finger& finger) {
  const bool pans = camera_.GetState() == LabCameraController::State::Panning;
  if (pans || (slid_ && touchTime_ < kTapTime))
    return camera_.Pan(WorldAt(screenBefore_).x - WorldAt(finger.screen).x, Time::DeltaTime());
  if (touchTime_ < kTapTime) return;
  if (finger.at.y < room_.floorFar + 0.5f)
    Current().SetTarget(finger.at, true);
  else if (slid_)
    camera_.Pan(WorldAt(screenBefore_).x - WorldAt(finger.screen).x, Time::DeltaTime());
}

void LabController::OnFingerUp(const Finger& finger, bool cancelled) {
  const bool tapped = !slid_ && touchTime_ < kTapTime && !cancelled;
  if (touched_ == Touched::Plant) {
    held_->OnTouchEnd(tapped);
    ChoosePlant(*held_);
    held_ = nullptr;
  } else if (touched_ == Touched::Chart) {
    chartOpener_->Release(tapped);
  } else if (touched_ == Touched::Ball) {
    toys_->Ball().Release();
  } else if (touched_ == Touched::Can) {
    can_->Release();
  } else if (touched_ == Touched::Pot) {
    if (!cancelled && pressedPot_->IsPot(finger.at)) MoveSeedlingsToPot(*pressedPot_);
  } else if (touched_ == Touched::Station) {
    if (!cancelled && pressed_->press > 0) Sounds().Play("Select"), TransitionTo(pressed_->toolScene);
    pressed_->press = 0, pressed_ = nullptr;
  } else if (camera_.GetState() == LabCameraController::State::Panning) {
    camera_.EndPan();
  } else if (tapped && finger.at.y < room_.floorFar + 0.5f) {
    Current().SetTarget(toys_->GetClosestToy(finger.at, 0.8f).value_or(finger.at));
    particles_.Splash(finger.at, 5, 0.9f, {1, 1, 1, 0.7f}, 2);
    camera_.ForceFollow();
  }
  touched_ = Touched::Nothing;
}

// Who was touched last is the one that goes to the machines.
void LabController::ChoosePlant(CharacterPlant& plant) {
  auto chosen = std::ranges::find_if(
      residents_, [&](const Resident& resident) { return resident.plant.get() == &plant; });
  if (chosen == residents_.begin() || chosen == residents_.end()) return;
  std::rotate(residents_.begin(), chosen, chosen + 1);
  Data().SetCurrentPlantId(plant.view.Data().id);
}

// --- Seedlings into a pot

void LabController::MoveSeedlingsToPot(PottedPlant& pot) {
  pressedPot_ = &pot;
  Sounds().Play("Thrown");
  float wait = 0;
  while (std::unique_ptr<CharacterPlant> seedling = seedlings_.TakeNext()) {
    wait += Random::Range(0.2f, 0.4f);
    seedling->voice.PlayVoice(VoiceEffect::HappyEvolution, wait);
    const Vector2 from = seedling->position;
    potted_.push_back({std::move(seedling), from, -wait});
  }
  pottedCount_ = potted_.size();
  numberOfSeedlings = 0;
  Current().reactor.LookAtThenReact(pot.Rim(), ReactionEnum::StationLike, 0, wait + kPottingTime);
}

// One after the other, in a high bow. With the last one the parent's plant begins to grow.
void LabController::PotSeedlings(float seconds) {
  for (PottedSeedling& each : potted_) {
    CharacterPlant& seedling = *each.seedling;
    each.time += seconds;
    const float way = Clamp01(each.time / kPottingTime);
    PlantView& view = seedling.view;
    view.at =
        Lerp(each.from, pressedPot_->Rim() - Vector2(0, 0.3f), way) + Vector2(0, 2.6f * std::sin(way * kPi));
    view.isInAir = way > 0, view.lookAt = pressedPot_->Rim();
    view.scale = seedling.size * 0.95f * (1 - 0.5f * way * way);
    view.lean = 300 * way;
    view.Tick(seconds), seedling.voice.Tick(seconds);
    if (way < 1) continue;
    Sounds().Play("Pop", Random::Range(0.9f, 1.3f));
    particles_.Splash(pressedPot_->Rim(), 8, 2, {0.5f, 0.33f, 0.25f, 1});
    pressedPot_->Bounce();
  }
  std::erase_if(potted_, [](const PottedSeedling& each) { return each.time >= kPottingTime; });
  if (!potted_.empty() || !pottedCount_) return;
  if (const PlantSaveData* parent = Data().GetDataForPlantId(seedlingParent))
    pressedPot_->PotPlant(*parent, static_cast<int32_t>(pottedCount_));
  pottedCount_ = 0;
  Sounds().Play("New");
}

// --- Life

void LabController::Live(float seconds) {
  for (Resident& resident : residents_) {
    if (tutorial_.IsPlayingTutorial() && resident.plant.get() == &Current()) continue;
    Wander(resident, seconds);
    resident.plant->Tick(seconds);
  }
  clock_->Tick(seconds), spider_->Tick(seconds, Current().view.Middle());
  if (fly_) fly_->Tick(seconds, Current().view.Middle());
  seedlings_.Tick(seconds, SeedlingParent());
  PotSeedlings(seconds);
  for (PottedPlant& pot : pots_) pot.Tick(seconds, particles_);
  can_->Tick(seconds, pots_);
  toys_->Tick(seconds, AllPlants());
  if (can_->Level() < 1) Data().SetWateringCanTimeReference(can_->TimeReference(Timestamp::Now()));
  FollowCamera(seconds);
  Meet();
  if ((sinceMeeting_ += seconds) > 100) sinceMeeting_ = 0;
  for (LabShelf& shelf : room_.shelves) shelf.Tick(seconds);
  particles_.Tick(seconds);
}

void LabController::Wander(Resident& resident, float seconds) {
  CharacterPlant& plant = *resident.plant;
  if (plant.HasTouch() || plant.IsInAirState() || plant.reactor.IsReacting()) return;
  if ((resident.nextWalk -= seconds) > 0) return;
  const bool isCurrent = &plant == &Current();
  resident.nextWalk = Random::Range(3.0f, 9.0f) + (isCurrent ? 5 : 0);
  const float far = isCurrent ? 2.5f : 5.5f;
  plant.SetTarget(
      {plant.position.x + Random::Range(-far, far), Random::Range(room_.floorNear, room_.floorFar)});
  if (!plant.reactor.IsLooking())
    plant.reactor.LookAt(
        residents_[static_cast<size_t>(Random::Range(0, static_cast<int>(residents_.size())))]
            .plant->view.Middle(),
        2);
}

// The current plant comes after a view that was moved away from it.
void LabController::FollowCamera(float seconds) {
  CharacterPlant& current = Current();
  const bool isAway = std::abs(current.position.x - camera_.Position()) > 4 &&
                      camera_.GetState() != LabCameraController::State::Following;
  awayFromCamera_ = isAway && !current.HasTouch() ? awayFromCamera_ + seconds : 0;
  if (awayFromCamera_ > 0.5f && !current.IsInAirState())
    current.SetTarget({camera_.Position(), current.position.y}, true);
}

// Somebody who flies into others knocks them over. Those who stand in each other's way step aside, and say
// hello now and then.
void LabController::Meet() {
  const std::vector<CharacterPlant*> all = AllPlants();
  for (CharacterPlant* a : all)
    for (CharacterPlant* b : all) {
      if (a == b) continue;
      CharacterPlant &one = *a, &other = *b;
      const Vector2 way = other.position - one.position;
      const float near = one.view.HalfWidth() + other.view.HalfWidth();
      if (std::abs(way.x) > near * 1.6f) continue;
      if (one.GetState() == CharacterPlant::State::Jumping && one.velocity.Length() > 6 &&
          !other.HasTouch() && std::abs(way.x) < near && std::abs(way.y) < one.view.Height() * 0.7f &&
          Dot(way, one.velocity) > 0) {
        particles_.Confetti(Lerp(one.view.Middle(), other.view.Middle(), 0.5f), 9, 3, 0.7f);
        other.OnObjectImpact(one.velocity);
        one.velocity = {one.velocity.x * -0.35f, one.velocity.y * 0.6f + 2};
      }
      if (one.view.IsSeedling() || one.GetState() != CharacterPlant::State::Idle || other.IsInAirState() ||
          std::abs(way.y) > 0.45f)
        continue;
      if (std::abs(way.x) < near * 0.85f && &one != &Current())
        one.SetTarget(one.position + Vector2(way.x > 0 ? -1.3f : 1.3f, 0.2f));
      if (sinceMeeting_ < 5 || one.reactor.IsReacting() || other.reactor.IsReacting()) continue;
      sinceMeeting_ = 0;
      one.reactor.LookAtThenReact(other.view.Middle(), ReactionEnum::Hello, 0, 0.5f);
      other.reactor.LookAtThenReact(one.view.Middle(), ReactionEnum::Jump, 0, 1.4f);
    }
}

void LabController::MoveCamera(float seconds) {
  const float half = ItsCamera().orthographicSize * ItsCamera().Aspect(),
              most = std::max(0.0f, kHalfRoom - half);
  camera_.SetRange(-most, most);
  if (tutorial_.IsPlayingTutorial()) PlayTutorial(seconds);
  float followed = Current().position.x;
  if (touched_ == Touched::Plant || touched_ == Touched::Ball || touched_ == Touched::Can) {
    // What is carried to the edge of the view moves it.
    const float away = (WorldAt(screenBefore_).x - camera_.Position()) / half;
    followed = camera_.Position() + 6 * Sign(away) * Clamp01((std::abs(away) - 0.6f) / 0.4f);
    camera_.ForceFollow();
  }
  Vector3 place = ItsCamera().Owner().LocalPosition();
  place.x = camera_.Tick(seconds, followed), place.y = camera_.ShakeNow();
  ItsCamera().Owner().SetLocalPosition(place);
  chartOpener_->Tick(seconds, place.XY(), {half, ItsCamera().orthographicSize});
  if (chartOpener_->IsOpen()) TransitionTo(kChartScene);
}

void LabController::PoseStations(float seconds) {
  for (size_t i = 0; i < m_WorkStations.size(); ++i) {
    LabWorkStation& station = m_WorkStations[i];
    LabShelf& shelf = room_.shelves[i];
    shelf.isPressed = station.press > 0;
    if (station.press > 0) station.press = MoveTowards(station.press, 1, seconds * 5);
    SceneObject& picture = *station.picture;
    picture.SetLocalEulerAngles({0, 0, shelf.tilt});
    const Vector3 wanted(1 + 0.07f * station.press, 1 - 0.1f * station.press, 1);
    picture.SetLocalScale(Lerp(picture.LocalScale(), wanted, seconds * 14));
  }
}

// --- What is seen

void LabController::Paint() {
  Mesh& shelves = EmptyMesh(*m_Shelves);
  PlantPainter wood(shelves);
  for (const LabShelf& shelf : room_.shelves) {
    for (float side : {-1.0f, 1.0f}) {
      const Vector2 foot(shelf.x + side * shelf.halfWidth * 0.7f, shelf.top);
      wood.Limb(foot - Vector2(0, 0.1f), foot - Vector2(0, 0.5f), foot - Vector2(side * 0.42f, 0.62f), 0.14f,
                0.1f, kIron);
    }
    wood.Box({shelf.x, shelf.top - 0.17f}, {shelf.halfWidth, 0.17f}, 0.1f, Darker(kWood, 0.3f), shelf.tilt);
    wood.Box({shelf.x, shelf.top - 0.09f}, {shelf.halfWidth, 0.09f}, 0.08f, kWood, shelf.tilt);
  }
  clock_->Paint(wood), spider_->Paint(wood);
  for (const PottedPlant& pot : pots_) pot.Paint(wood, seedlings_.HasSeedlings());
  if (!can_->IsHeld()) can_->Paint(wood);
  Show(shelves);

  std::vector<CharacterPlant*> order = AllPlants();
  if (tutorial_.IsPlayingTutorial()) order.erase(order.begin());
  std::ranges::stable_sort(order, [](const CharacterPlant* a, const CharacterPlant* b) {
    return std::pair(a->HasTouch(), -a->GroundY()) < std::pair(b->HasTouch(), -b->GroundY());
  });
  Mesh& plants = EmptyMesh(*m_Plants);
  PlantPainter painter(plants);
  for (const CharacterPlant* plant : order) plant->view.PaintShadow(painter, plant->GroundY());
  // Each toy between those who are behind it and those who are in front.
  float far = 100;
  for (const CharacterPlant* plant : order) {
    const float near = plant->HasTouch() ? -100 : plant->GroundY();
    if (near < far) toys_->Paint(painter, far, near), far = near;
    plant->Paint(painter);
  }
  toys_->Paint(painter, far, -100);
  toys_->PaintInAir(painter);
  for (const PottedSeedling& each : potted_) each.seedling->Paint(painter);
  if (can_->IsHeld()) can_->Paint(painter);
  painter.SetPlace({});
  particles_.Paint(painter);
  if (fly_) fly_->Paint(painter);
  if (!tutorial_.IsPlayingTutorial()) chartOpener_->Paint(painter);
  Show(plants);
}

}  // namespace Greenvat

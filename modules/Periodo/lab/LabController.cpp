#include "modules/Periodo/lab/LabController.h"

#include <algorithm>

#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/scene/World.h"
#include "engine/text/TextMesh.h"
#include "engine/ui/EventSystem.h"
#include "engine/ui/RectTransform.h"
#include "framework/mirelaudio/AudioManager.h"
#include "framework/mirelnavigation/SceneNavigator.h"
#include "framework/vornaletapp/content/ScopedAssetMap.h"
#include "framework/vornaletapp/project/ProjectNavigator.h"
#include "framework/vornaletapp/scenes/SimpleFlowSceneController.h"
#include "toolkit/physics2d/B2DWorld.h"
#include "toolkit/pictures/PaintedToy.h"

using namespace engine;

namespace Periodo {

static constexpr float kFloor = -3.05f;  // where things stand on the table
static constexpr float kBounce = 1.4f, kLock = 3, kTap = 0.2f;

void GoHome() {
  if (Ref<VornaletApp::ProjectNavigator> navigator = VornaletApp::ProjectNavigator::Instance())
    navigator->TryNavigateToProject();
}
bool GoToScene(const std::string& scene) {
  Ref<MirelNavigation::SceneNavigator> navigator = MirelNavigation::SceneNavigator::Instance();
  if (!navigator || navigator->IsBusy()) return false;
  auto controller = navigator->CurrentSceneController().As<VornaletApp::SimpleFlowSceneController>();
  return controller && controller->NavigateToScene(VornaletApp::ScopedAssetMap::GetSceneReference(scene));
}

Vector2 WorldAt(const Camera& camera, Vector2 screen) {
  return camera.ScreenToWorld({screen.x, screen.y, 10}).XY();
}

void PlaySound(const std::vector<Ref<AudioClip>>& sounds, LabSound sound, float pitch, float volume) {
  Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance();
  if (!audio || static_cast<size_t>(sound) >= sounds.size()) return;
  if (Ref<MirelAudio::AudioPlayer> player = audio->Play(sounds[static_cast<size_t>(sound)])) {
    player->Source().SetPitch(pitch);
    player->SetVolume(volume);
  }
}

void LabController::Fields(FieldVisitor& f) {
  f("m_Camera", m_Camera), f("m_World", m_World), f("m_MeshTemplate", m_MeshTemplate);
  f("m_Elements", m_Elements), f("m_Symbol", m_Symbol), f("m_Sounds", m_Sounds), f("m_Tools", m_Tools);
  f.Operation("OnBackButton", this, &LabController::OnBackButton);
  f.Operation("UseStation", this, &LabController::UseStation);
}

void LabController::OnStart() {
  home_ = m_Camera->Owner().Position();
  behind_ = NewMesh("Behind", 1);
  before_ = NewMesh("Before", -1);
  tracker_.emplace(EvolutionTracker::DefaultPath());
  for (const BlobDescription& element : m_Elements->All())
    if (tracker_->ElementHasBeenEvolved(element.AtomicNumber)) found_.push_back(element.BlobColor);
  isFirstVisit_ = tracker_->Count() == 0;
  toys_.emplace(m_World->World());
  BuildRoom();
  const BlobDescription* last = m_Elements->Find(tracker_->LastUsedElement());
  TakeElement(last ? *last : m_Elements->All().at(0));
  if (std::exchange(ComesFromTable, false)) chart_.StartPulledDown();
  if (element_.Magnetic) toys_->PlaceMagneticToy();
  if (!NextStation.empty()) UseStation(std::exchange(NextStation, {}));
}

Ref<MeshRenderer> LabController::NewMesh(const std::string& name, float z) {
  Ref<SceneObject> object = Instantiate(m_MeshTemplate, &Owner());
  object->SetName(name);
  object->SetPosition({0, 0, z});
  return object->Get<MeshRenderer>();
}

// As wide as the screen, whenever that changes.
void LabController::BuildRoom() {
  const Vector2 low = WorldAt(*m_Camera, {0, 0});
  const Vector2 high =
      WorldAt(*m_Camera, {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())});
  const Rect room{low.x, kFloor, high.x - low.x, high.y - kFloor};
  if (room == room_) return;
  room_ = room;
  B2D::DestroyBody(walls_);
  walls_ = BuildWalls(m_World->World(), room_);
  if (blob_) blob_->SetRoom(room_);
  chart_.Place(room_);
  toys_->Place(room_);
}

void LabController::TakeElement(const BlobDescription& description) {
  element_ = description;
  isFrozen_ = false;
  MakeBody(element_);
  evolution_.Load(element_.evos);
  voice_.SetSymbol(element_);
  status_ = {};
  nextColor_ = element_.BlobColor;
  if (tracker_->EvolveElement(element_.Symbol, element_.AtomicNumber)) found_.push_back(element_.BlobColor);
}

void LabController::MakeBody(const BlobDescription& description) {
  MakeBody(description, blob_ ? blob_->Center() : room_.Center() + Vector2(0, 1));
}
void LabController::MakeBody(const BlobDescription& description, Vector2 at) {
  const bool wasDragged = blob_ && blob_->IsDragged();
  blob_ = AB2DBlob::Make(m_World->World(), description, at, room_);
  if (wasDragged) blob_->StartDrag(at);
}

// --- Ice

void LabController::Freeze() {
  isFrozen_ = true;
  ice_.Reset();
  MakeBody(BlobIceBlock::Around(element_));
  PlaySound(m_Sounds, LabSound::Freeze);
}
void LabController::Crack(float damage) {
  if (!isFrozen_) return;
  ice_.Hit(damage);
  for (int i = 0; i < 6; ++i)
    puffs_.Add({blob_->Center() + Random::InsideCircle() * 1.5f,
                Random::InsideCircle() * 5,
                {0.9f, 0.97f, 1},
                Random::Range(0.06f, 0.16f),
                0.6f,
                -14});
  PlaySound(m_Sounds, ice_.IsBroken() ? LabSound::IceBreak : LabSound::IceCrack, Random::Range(0.8f, 1.2f));
}
void LabController::Thaw() {
  isFrozen_ = false;
  status_.Coldness = 70;
  MakeBody(element_);
  bounce_ = kBounce;
  face_.Popup();
  for (int i = 0; i < 50; ++i)
    puffs_.Add({blob_->Center() + Random::InsideCircle() * 1.6f,
                Random::InsideCircle() * 11 + Vector2(0, 3),
                {0.8f, 0.94f, 1},
                Random::Range(0.1f, 0.32f),
                1.1f,
                -16});
}

// --- In pieces

void LabController::Explode() {
  blob_->StopDrag();
  for (auto& [finger, hold] : fingers_)
    if (hold == Hold::kBlob) hold = Hold::kNothing;
  miniBlobs_ = std::make_unique<MiniBlobController>(m_World->World(), element_, blob_->Center(), room_);
  shake_ = 1;
}

void LabController::RunMiniBlobs() {
  const MiniBlobController::News news = miniBlobs_->Run(Time::DeltaTime());
  if (news.hopped) voice_.SayMiniName();
  if (news.merged) PlaySound(m_Sounds, LabSound::Land, Random::Range(0.9f, 1.1f));
  if (!news.isWhole) return;
  MakeBody(element_, miniBlobs_->Place());
  if (!IsFree(Hold::kBlob)) blob_->StartDrag(blob_->Center());
  miniBlobs_.reset();
  bounce_ = kBounce;
  lock_ = kLock - 1;
  face_.Popup();
  puffs_.Confetti(blob_->Center(), 40);
  PlaySound(m_Sounds, LabSound::Evolve);
}

void LabController::UseStation(const std::string& name) {
  PlaySound(m_Sounds, LabSound::Tool);
  for (auto& [finger, hold] : fingers_)
    if (hold == Hold::kStation) hold = Hold::kNothing;
  stationName_ = stationName_ == name ? "" : name;
  station_ = Station::Make(stationName_);
  status_.Voltage = 0;
  lock_ = std::min(lock_, 0.5f);
}

// --- Fingers

void LabController::FollowFingers() {
  Ref<EventSystem> canvases = World::FindFirst<EventSystem>();
  for (const Touch& touch : std::vector<Touch>(Input::Touches())) {
    const Vector2 at = WorldAt(*m_Camera, touch.position);
    if (touch.phase == TouchPhase::kBegan && !(canvases && canvases->IsPointerOverObject(touch.finger)))
      fingers_[touch.finger] = Press(touch.finger, at);
    face_.LookAt(at);
    auto held = fingers_.find(touch.finger);
    if (held == fingers_.end()) continue;
    if (touch.phase == TouchPhase::kEnded || touch.phase == TouchPhase::kCancelled) {
      Release(touch.finger, held->second, at);
      fingers_.erase(held);
    } else {
      Move(touch.finger, held->second, at);
    }
  }
}

bool LabController::IsFree(Hold hold) const {
  return std::none_of(fingers_.begin(), fingers_.end(),
                      [&](const auto& finger) { return finger.second == hold; });
}

LabController::Hold LabController::Press(int finger, Vector2 at) {
  if (IsFree(Hold::kChart) && chart_.Press(at)) return Hold::kChart;
  if (PressStation(at, false)) return Hold::kStation;
  const bool isOnBlob = !miniBlobs_ && Distance(at, blob_->Center()) < blob_->Radius();
  if (!isOnBlob && toys_->Press(finger, at)) {
    PlaySound(m_Sounds, LabSound::ToyPick, Random::Range(1.1f, 1.4f), 0.5f);
    return Hold::kToy;
  }
  if (IsFree(Hold::kBlob) && PressBlob(at) == Hold::kBlob) return Hold::kBlob;
  if (PressStation(at, true)) return Hold::kStation;
  return toys_->Contains(at) ? Hold::kToyBox : Hold::kNothing;
}

bool LabController::PressStation(Vector2 at, bool isBehind) {
  return station_ && station_->IsBehind() == isBehind && IsFree(Hold::kStation) && station_->Press(at);
}

LabController::Hold LabController::PressBlob(Vector2 at) {
  if (miniBlobs_) {
    if (!miniBlobs_->Press(at)) return Hold::kNothing;
    PlaySound(m_Sounds, LabSound::Grab, element_.VoicePitch * 1.6f);
    return Hold::kBlob;
  }
  if (Distance(at, blob_->Center()) > std::max(element_.Width, element_.Height) + 0.5f) return Hold::kNothing;
  blob_->StartDrag(at);
  holdTimer_ = 0;
  Crack(1);
  voice_.Stop();
  PlaySound(m_Sounds, LabSound::Grab, element_.VoicePitch * Random::Range(0.92f, 1.1f));
  return Hold::kBlob;
}

void LabController::Move(int finger, Hold hold, Vector2 to) {
  static constexpr float kDeep = 0.35f;  // so far it can be pressed into a wall
  const Vector2 inside{Clamp(to.x, room_.x + kDeep, room_.XMax() - kDeep),
                       Clamp(to.y, room_.y + kDeep, room_.YMax() - kDeep)};
  if (hold == Hold::kBlob && miniBlobs_)
    miniBlobs_->Move(inside);
  else if (hold == Hold::kBlob)
    blob_->SetMouseTarget(inside);
  if (hold == Hold::kToy) toys_->Move(finger, inside);
  if (hold == Hold::kStation) station_->Drag(to);
  if (hold == Hold::kChart) chart_.Drag(to);
}

void LabController::ReleaseBlob() {
  if (miniBlobs_) return miniBlobs_->Release();
  blob_->StopDrag();
  if (holdTimer_ < kTap) {  // tickled
    blob_->AddForce({Random::Range(-1.5f, 1.5f), 8});
    face_.Popup();
  }
  if (blob_->Velocity().Length() > 9)
    PlaySound(m_Sounds, LabSound::Throw, element_.VoicePitch * Random::Range(0.9f, 1.2f));
}

void LabController::Release(int finger, Hold hold, Vector2 at) {
  if (hold == Hold::kBlob) {
    ReleaseBlob();
    DropOnTool(at);
  }
  if (hold == Hold::kToy) toys_->Release(finger);
  if (hold == Hold::kToyBox && toys_->Contains(at)) toys_->ShotRandomToy(*blob_, miniBlobs_ != nullptr);
  if (hold == Hold::kStation && station_) station_->Release();
  if (hold == Hold::kChart) {
    chart_.Release();
    if (chart_.IsFalling()) PlaySound(m_Sounds, LabSound::Curtain);
  }
}

// --- The blob's life

void LabController::OnStep() {
  if (blob_) blob_->Step();
  if (miniBlobs_) miniBlobs_->Step();
  if (toys_ && blob_) toys_->Step(*blob_, IsMagnet());
}

void LabController::OnFrame() {
  const float seconds = Time::DeltaTime();
  BuildRoom();
  FollowFingers();
  status_.Update();
  if (miniBlobs_) {
    RunMiniBlobs();
  } else {
    RunStation();
    EvaluateEvolution();
    if (!isFrozen_ && status_.Coldness >= 80 && element_.Freezes()) Freeze();
    effects_.Tick(status_, element_, *blob_, puffs_, seconds);
    effects_.Splat(element_, *blob_, room_);
    Land();
    if (isFrozen_ && ice_.IsBroken()) Thaw();
    Nudge();
  }
  RunToys();
  HintTools();
  holdTimer_ += seconds;
  if (nameTimer_ > 0 && (nameTimer_ -= seconds) <= 0 && !miniBlobs_) SayMyName();
  face_.IsDragged = !IsFree(Hold::kBlob);
  if (!isFrozen_) face_.Tick(seconds, blob_->Center());
  puffs_.Tick(seconds);
  bounce_ = std::max(0.0f, bounce_ - seconds);
  shake_ = std::max(0.0f, shake_ - 2 * seconds);
  m_Camera->Owner().SetPosition(home_ + Vector3(0, Random::Range(-0.3f, 0.3f) * shake_, 0));
  if (chart_.Tick(seconds) && !isLeaving_) isLeaving_ = GoToScene("PeriodicTable.scene");
  Paint();
}

bool LabController::IsMagnet() const {
  static constexpr float kCharged = 0.05f;
  return !miniBlobs_ &&
         (element_.Magnetic || (status_.Voltage > kCharged && element_.Shape != ShapeType::GAS));
}

void LabController::RunToys() {
  const ToyBox::News news = toys_->Tick(Time::DeltaTime());
  if (news.picked) PlaySound(m_Sounds, LabSound::ToyPick);
  if (news.landed > 3)
    PlaySound(m_Sounds, LabSound::Land, news.pitch * Random::Range(0.9f, 1.1f), Clamp01(news.landed / 20));
}

void LabController::RunStation() {
  isMixed_ = false;
  face_.Happy = false;
  if (!station_) return;
  LabFrame frame{
      room_, blob_->Center(), blob_->Velocity(), Time::DeltaTime(), status_, puffs_, {}, false, false, {}};
  station_->Run(frame);
  if (frame.push.SqrLength() > 0) blob_->AddForce(frame.push);
  blob_->SetMotion(status_.Motion / 100);
  face_.Happy = frame.isFunny;
  isMixed_ = frame.isMixed;
  for (LabSound sound : frame.sounds) PlaySound(m_Sounds, sound, Random::Range(0.85f, 1.2f), 0.6f);
}

void LabController::EvaluateEvolution() {
  lock_ = std::max(0.0f, lock_ - Time::DeltaTime());
  const float before = std::exchange(progress_, 0.0f);
  if (lock_ > 0 || isFrozen_) {
    face_.Evolveing = false;
    return;
  }
  BlobEvoController::Progress progress = evolution_.EvaluateEvo(status_, Time::DeltaTime());
  if (isMixed_) {
    const BlobEvo* rule = element_.Rule(BlobEvoCondition::MIXING);
    if (!rule) return Explode();
    progress = {rule, 1};
  }
  const BlobDescription* next = progress.evo ? m_Elements->Find(progress.evo->TargetDescription) : nullptr;
  if (!next) return;
  if (progress.IsDone()) return Evolve(BlobDescription(*next));
  progress_ = progress.share;
  nextColor_ = next->BlobColor;
  face_.Evolveing = progress_ > 0.3f && progress_ > before + 0.0001f;
}

void LabController::Evolve(const BlobDescription& description) {
  const bool isNew = !tracker_->ElementHasBeenEvolved(description.AtomicNumber);
  TakeElement(description);
  if (station_) station_->Rest();
  lock_ = kLock;
  bounce_ = kBounce;
  face_.Evolveing = false;
  face_.Popup();
  puffs_.Confetti(blob_->Center(), isNew ? 130 : 40);
  PlaySound(m_Sounds, LabSound::Evolve);
  nameTimer_ = isNew ? 1.9f : 0.9f;
  if (!isNew) return;
  PlaySound(m_Sounds, LabSound::Fanfare);
  chart_.Nudge();
}

void LabController::Land() {
  landTimer_ -= Time::DeltaTime();
  if (blob_->Impact() < 4 || landTimer_ > 0 || blob_->IsDragged()) return;
  landTimer_ = 0.2f;
  PlaySound(m_Sounds, LabSound::Land, element_.VoicePitch * Random::Range(0.9f, 1.1f),
            Clamp01(blob_->Impact() / 14));
  if (blob_->Impact() > 11) face_.Hit();
  if (element_.Shape == ShapeType::MESH)
    shake_ = std::max(shake_, Clamp01(blob_->Impact() / 25) * (0.3f + 0.7f * element_.SuperHeavyness));
  Crack(0.5f);
}

// Left alone for long, it hops.
void LabController::Nudge() {
  idleTimer_ = fingers_.empty() ? idleTimer_ + Time::DeltaTime() : 0;
  if (idleTimer_ < 10) return;
  idleTimer_ = 5;
  blob_->AddForce({Random::Range(-2.0f, 2.0f), 7});
  SayMyName();
}

// Nobody knows what the tools do before they are touched: now and then one of them shakes.
void LabController::HintTools() {
  static constexpr float kEvery = 4, kTour = 0.4f, kShake = 0.7f;
  if (m_Tools.empty()) return;
  const bool isTour = isFirstVisit_ && toolToHint_ < m_Tools.size();
  const float every = isTour ? kTour : kEvery, before = hintingTimer_ - every;
  hintingTimer_ = station_ || !fingers_.empty() ? 0 : hintingTimer_ + Time::DeltaTime();
  const float shaken = hintingTimer_ - every;
  if (isTour && before <= 0 && shaken > 0)
    PlaySound(m_Sounds, LabSound::Tool, 0.8f + 0.15f * static_cast<float>(toolToHint_));
  SceneObject& tool = *m_Tools[toolToHint_ % m_Tools.size()];
  tool.SetEulerAngles(
      {0, 0, shaken > 0 && shaken < kShake ? 14 * std::sin(shaken * 30) * (1 - shaken / kShake) : 0});
  if (shaken < kShake) return;
  hintingTimer_ = 0;
  ++toolToHint_;
}

void LabController::DropOnTool(Vector2 at) {
  const Vector2 screen = m_Camera->WorldToScreen(Vector3(at, 0)).XY();
  for (const Ref<SceneObject>& tool : m_Tools)
    if (tool->Get<RectTransform>()->ContainsScreenPoint(screen, nullptr) && tool->Name() != stationName_)
      return UseStation(tool->Name());
}

void LabController::Paint() {
  Mesh& behind = Pictures::PaintedToy::EmptyMesh(*behind_);
  PaintBlob(Painter(behind));
  Pictures::PaintedToy::Show(behind);

  Mesh& before = Pictures::PaintedToy::EmptyMesh(*before_);
  Painter painter(before);
  toys_->PaintToys(painter);
  effects_.PaintBefore(painter);
  if (station_) station_->PaintBefore(painter);
  puffs_.Paint(painter);
  chart_.Paint(painter, found_);
  PaintSign(painter);
  Pictures::PaintedToy::Show(before);
}

void LabController::PaintBlob(Painter painter) {
  const Vector2 middle = blob_->Center();
  const float swing = 0.14f * std::sin(-24 * (kBounce - bounce_)) * (bounce_ / kBounce),
              late = Clamp01((progress_ - 0.85f) / 0.15f);
  BlobLook look = isFrozen_ ? BlobLook::Still(element_, middle, 1) : BlobLook{blob_->Outline(), middle};
  look.color = Lerp(element_.BlobColor, nextColor_, progress_ * progress_);
  look.scale = (1 + swing) * (1 - 0.2f * late);
  look.angle = blob_->Angle();
  look.color = Lerp(look.color, {1, 1, 1}, 0.4f * status_.Coldness / 100);
  look.color = Lerp(look.color, {1, 0.3f, 0.15f}, 0.35f * status_.Hotness / 100);
  toys_->PaintBox(painter);
  if (station_) station_->PaintBehind(painter);
  effects_.PaintBehind(painter);
  if (miniBlobs_) return miniBlobs_->Paint(painter, kFloor);
  const float high = Clamp01((middle.y - kFloor) / 8);
  painter.Spot({middle.x, kFloor}, Vector2(1.05f, 0.2f) * (1 - 0.4f * high) * element_.Width,
               {0.1f, 0.15f, 0.4f, 0.4f * (1 - high)});
  face_.Paint(painter, look, element_);
  if (isFrozen_) ice_.Paint(painter, blob_->Outline(), middle, blob_->Angle());
}

// The sign of a new element, for as long as it is celebrated.
void LabController::PaintSign(Painter& painter) {
  const float shown = Clamp01((lock_ - 0.4f) * 4) * Clamp01((kLock - lock_) * 5);
  const Vector2 at(blob_->Center().x, std::min(blob_->Center().y + 3.1f, room_.YMax() - 1.3f));
  m_Symbol->Owner().SetActive(shown > 0.5f);
  m_Symbol->Owner().SetPosition({at.x, at.y, -2});
  m_Symbol->SetText(element_.Symbol);
  if (shown <= 0) return;
  std::vector<Vector2> star;
  for (int i = 0; i < 24; ++i) {
    const float angle = kPi / 12 * static_cast<float>(i) + lock_;
    star.push_back(at + Vector2(std::cos(angle), std::sin(angle)) * (shown * (i % 2 ? 1.05f : 1.35f)));
  }
  painter.Fill(star, {1, 0.86f, 0.4f}, {1, 0.74f, 0.2f});
  painter.Spot(at, 0.92f * shown, Shade(element_.BlobColor, -0.15f));
}

}  // namespace Periodo

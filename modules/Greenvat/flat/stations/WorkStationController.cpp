/*
 * Runs the frame that stations share and leaves the machine itself to virtual methods. A finger
 * belongs to the machine or to the plant from touch to release, and touched_ remembers which.
 * OnFrame lets the machine work, then advances evolution, plant and particles, and finally paints
 * them in layers. When an evolution needs another plant, EvolutionManager calls back into
 * ChangePlant, which replaces plant_, so references to the old plant must not be kept across it.
 */
#include "modules/Greenvat/flat/stations/WorkStationController.h"

#include "engine/audio/AudioSource.h"
#include "engine/core/Time.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"

using namespace engine;

namespace Greenvat::Flat {

static constexpr float kView = 5, kFromAfar = 0.7f, kZoomTime = 1.6f, kNearer = 1.1f, kTapTime = 0.3f,
                       kSlide = 0.35f;

void WorkStationController::Fields(FieldVisitor& f) {
  SceneController::Fields(f);
  f("m_Behind", m_Behind), f("m_Front", m_Front), f("m_Hum", m_Hum);
}

void WorkStationController::OnStart() {
  // Derived stations call this before their own setup, because Plant() dereferences plant_, which
  // is null until MakePlant below.
  SceneController::OnStart();
  room_.left = -6.4f;
  room_.right = 6.4f;
  room_.floorNear = -3.7f;
  room_.floorFar = -3.5f;
  evolution_ = std::make_unique<EvolutionManager>(Sounds(), particles_);
  evolution_->changePlant = {this, &WorkStationController::ChangePlant};
  MakePlant({0, -3.6f});
}

void WorkStationController::MakePlant(Vector2 at) {
  plant_ = std::make_unique<CharacterPlant>(Around(), CurrentPlant(), at);
  plant_->size = 1.3f;
  plant_->Tick(0);
}

// --- Evolution

void WorkStationController::CheckForEvolution(NurtureEffectType effect) {
  // Passing this test also proves that EvolutionBy gives a result, which the last line
  // dereferences.
  if (!WillEvolve(effect)) return;
  // The touch ends before the change, as no tap, so the finger still on the screen neither works
  // the plug nor holds the plant. With touched_ cleared, its later release ends nothing twice.
  if (touched_ == Touched::Machine) EndTouch(touchStart_, false);
  if (touched_ == Touched::Plant) plant_->OnTouchEnd(false);
  touched_ = Touched::Nothing;
  evolution_->Evolve(*plant_, plant_->view.Species().EvolutionBy(effect)->evolvesTo);
}

CharacterPlant* WorkStationController::ChangePlant(int32_t species) {
  // Must be asked before UnlockPlant, after which no species would count as new.
  isNewSpecies_ = !Data().IsPlantTypeUnlocked(species);
  Data().UnlockPlant(species);
  ChangeCurrentPlant(Data().GetOrCreatePlantIDForType(species));
  Game().savedNurtureEffect = NurtureEffectType::None;
  SaveData();
  // MakePlant takes the place by value, so it outlives the old plant. The hook follows, when
  // Plant() is already the new one.
  MakePlant(plant_->position);
  OnPlantChanged();
  return plant_.get();
}

void WorkStationController::Grant(NurtureEffectType effect) {
  // A machine may grant the same effect again and again; sound and confetti come only when it
  // changes.
  if (Game().savedNurtureEffect == effect) return;
  Game().savedNurtureEffect = effect;
  Sounds().Play("LandHard");
  Sounds().Play("Happy");
  particles_.Confetti(plant_->view.Middle(), 24, 5, 1);
  plant_->reactor.React(ReactionEnum::Surprised);
}

// --- The finger

void WorkStationController::OnFingerDown(const Finger& finger) {
  touchStart_ = finger.at;
  touchTime_ = 0;
  // touched_ stays Nothing here, so holding and lifting this finger reach neither machine nor
  // plant.
  if (IsEvolving()) return evolution_->OnTouch(finger.at);
  if (TakeTouch(finger.at))
    touched_ = Touched::Machine;
  else if (plant_->view.Contains(finger.at)) {
    touched_ = Touched::Plant;
    plant_->OnTouchStart(finger.at);
  }
}

void WorkStationController::OnFingerHeld(const Finger& finger) {
  touchTime_ += Time::DeltaTime();
  if (touched_ == Touched::Machine) HoldTouch(finger.at);
  // The else belongs to this second test, so the plant also watches a finger that is working the
  // machine.
  if (touched_ == Touched::Plant)
    plant_->OnTouchUpdate(finger.at);
  else if (!IsEvolving())
    plant_->reactor.LookAt(finger.at, 0, 1, 1);
}

void WorkStationController::OnFingerUp(const Finger& finger, bool cancelled) {
  // A tap is shorter than 0.3 s and ends within 0.35 of where it began.
  const bool tapped = !cancelled && touchTime_ < kTapTime && Distance(finger.at, touchStart_) < kSlide;
  if (touched_ == Touched::Machine) EndTouch(finger.at, tapped);
  if (touched_ == Touched::Plant) plant_->OnTouchEnd(tapped);
  touched_ = Touched::Nothing;
}

// --- Each frame

void WorkStationController::OnFrame() {
  SceneController::OnFrame();
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  // Silence unless Work calls Hum again in this frame; the volume then fades instead of breaking
  // off.
  humVolume_ = 0;
  Work(seconds);
  // May swap the plant through ChangePlant, so the lines below reach it through plant_ anew.
  evolution_->Tick(seconds);
  plant_->reactor.isEvolving = IsEvolving();
  // The new species is shown only when its evolution is over and no scene load is being prepared.
  if (isNewSpecies_ && !IsEvolving() && !IsPreparingSceneLoad()) ShowNewSpecies();
  plant_->Tick(seconds);
  particles_.Tick(seconds);
  if (m_Hum) {
    m_Hum->SetVolume(Lerp(m_Hum->Volume(), IsPreparingSceneLoad() ? 0 : humVolume_, seconds * 10));
    m_Hum->SetPitch(Lerp(m_Hum->Pitch(), humPitch_, seconds * 8));
  }
  LookAtPlant();
  Paint();
}

// From afar at first; closely while the plant changes.
void WorkStationController::LookAtPlant() {
  const float near = evolution_->Nearness(), arrived = SmoothStep(0, 1, time_ / kZoomTime);
  // The view narrows from 5.7 to 5 in the first 1.6 s, and a full Nearness takes off another 1.1,
  // down to 3.9.
  ItsCamera().orthographicSize = kView + kFromAfar * (1 - arrived) - kNearer * near;
  const Vector2 middle = plant_->position + Vector2(0.7f, 2.2f);
  Vector3 place = ItsCamera().Owner().LocalPosition();
  place.x = middle.x * near * 0.7f;
  place.y = middle.y * near * 0.7f;
  ItsCamera().Owner().SetLocalPosition(place);
}

void WorkStationController::Paint() {
  PlantPainter far(*m_Behind);
  PaintBehind(far);
  far.Show();

  PlantPainter painter(*m_Front);
  // What is painted later lies in front. A plant that is in front comes after the white and stays
  // visible while the rest of the scene fades out behind it.
  const bool isInFront = evolution_->IsPlantInFront();
  if (!isInFront) {
    plant_->view.PaintShadow(painter, plant_->GroundY());
    plant_->Paint(painter);
  }
  PaintInFront(painter);
  painter.SetPlace({});
  if (const float white = evolution_->Whiteness(); white > 0)
    painter.Box({}, {20, 12}, 1, {1, 1, 1, white * 0.94f});
  if (isInFront) {
    plant_->view.PaintShadow(painter, plant_->GroundY());
    plant_->Paint(painter);
  }
  evolution_->PaintSeed(painter);
  particles_.Paint(painter);
  painter.Show();
}

}  // namespace Greenvat::Flat

#include "modules/Creakhall/topfloor/teamachine/TeaMachine.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/topfloor/TopFloorAudioHub.h"
#include "modules/Creakhall/topfloor/TopFloorMonster.h"
#include "modules/Creakhall/utils/Utils.h"

using namespace engine;
using Fx = Creakhall::TopFloorTeaMachineSoundFx;

namespace Creakhall {

static constexpr float kOwn = AudioManager::kOwnVolume;
static float Note(float note) { return Utils::ComputeNotePitch(note); }

// --- The machine

void TopFloorTeaMachine::Fields(FieldVisitor& f) {
  TopFloorMagicObject::Fields(f);
  f("insides", insides), f("open", open), f("pouringTeaSequence", pouringTeaSequence);
  f("endingSequence", endingSequence), f("bouncyBall", bouncyBall), f("legs", legs);
  f("locomotion", locomotion), f("head", head);
}

void TopFloorTeaMachine::Init() {
  InitSubComponent(insides);
  InitSubComponent(open);
  InitSubComponent(unlockByDragSequence);
  InitSubComponent(pumpingSequence);
  InitSubComponent(pouringTeaSequence);
  InitSubComponent(puttingGlassesOnPlatesSequence);
  InitSubComponent(endingSequence);
  InitSubComponent(bouncyBall);
  InitSubComponent(legs);
  InitSubComponent(locomotion);
  InitSubComponent(head);
}

void TopFloorTeaMachine::OnShowMagicObject() {
  TopFloorMagicObject::OnShowMagicObject();
  bouncyBall.OnShowMagicObject();
  AudioManager::PlayEffect(TeaMachineSound(&Fx::opening_appearEffect));
}

void TopFloorTeaMachine::OnHideMagicObject() {
  TopFloorMagicObject::OnHideMagicObject();
  TopFloor::Here().glassManager->HideGlasses();
}

// --- Open it

void TopFloorTeaMachineOpen::OnResetMagicObject() {
  SetSpring(0, 0, 100, 10);
  height_.RestAt(0);
  stuck_ = 0;
  popped_ = 0;
  pops_ = true;
  closed_ = false;
  touch_ = nullptr;
}

float TopFloorTeaMachineOpen::HeightOf(const STTouch& touch) const {
  const SceneObject& frame = *topSemisphereTransform->Parent();
  return frame.InverseTransformPoint(TouchAtZ(touch, topSemisphereTransform->Position().z)).y;
}

void TopFloorTeaMachineOpen::OnTouchStart(STTouch& touch) {
  static constexpr float kGrabDistance = 1.5f;
  if (touch_ || touch.Used || closed_) return;
  const Vector3 top = topSemisphereTransform->Position() + Vector3(0, 0.6f, 0), at = TouchAtZ(touch, top.z);
  const bool ball = magicObject->bouncyBall.IsInterestedInTouch(touch);
  if (!ball && (std::abs(at.x - top.x) > kGrabDistance || std::abs(at.y - top.y) > 0.75f)) {
    if (height_.value <= 0.05f) magicObject->bouncyBall.Bounce(0.6f);
    return;
  }
  touch.Used = true;
  touch_ = &touch;
  grabbed_ = HeightOf(touch) - height_.value;
  magicObject->bouncyBall.AddTouch(touch);
  AudioManager::PlayEffect(magicObject->pumpingSequence.IsActive()
                               ? TeaMachineSound(&Fx::pumping_touchPressEffect)
                               : TeaMachineSound(&Fx::opening_touchPressEffect),
                           &touch);
}

void TopFloorTeaMachineOpen::OnTouchEnd(STTouch& touch) {
  if (touch_ != &touch) return;
  touch_ = nullptr;
  magicObject->bouncyBall.RemoveTouch(touch);
  AudioManager::PlayEffect(magicObject->pumpingSequence.IsActive()
                               ? TeaMachineSound(&Fx::pumping_touchReleaseEffect)
                               : TeaMachineSound(&Fx::opening_touchReleaseEffect),
                           &touch);
}

void TopFloorTeaMachineOpen::CloseCompletely() {
  closed_ = true;
  touch_ = nullptr;
  pops_ = false;
  SetSpring(0, 0, 60, 14);
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_hideMachineEffect));
}

// The top can't rise past a sleeper who hasn't come out yet.
void TopFloorTeaMachineOpen::Tick() {
  topSemisphereTransform->SetLocalPosition({0, height_.value, 0});
  if (!HasBegun()) return;
  const float ceiling =
      pops_ && popped_ < 3 ? static_cast<float>(popped_ + 1) * kSection - 0.15f : kMost * 1.04f;
  const float wished = touch_ && !closed_ ? HeightOf(*touch_) - grabbed_ : rest_;
  height_.Tick(std::clamp(wished, lowest_, kMost * 1.04f), Time::DeltaTime(), {stiffness_, damping_});
  height_.KeepWithin(lowest_, ceiling);
  if (pops_) PopSections(ceiling);
  if (height_.value > 0.7f * kMost && PoppedSections() == 3) Complete();
}

void TopFloorTeaMachineOpen::PopSections(float ceiling) {
  stuck_ = touch_ && height_.value >= ceiling - 0.02f ? stuck_ + Time::DeltaTime() : 0;
  if (popped_ < 3 && stuck_ > 0.1f) {
    ++popped_;
    stuck_ = 0;
    AudioManager::PlayEffect(TeaMachineSound(&Fx::segment_plopEffect), 0.0f, kOwn,
                             Note(2 * static_cast<float>(popped_)));
  }
  if (popped_ > 0 && height_.value < static_cast<float>(popped_) * kSection - 0.5f) --popped_;
}

// --- The sleepers

void TopFloorTeaMachineInsideSections::Setup() {
  for (size_t i = 0; i < sections.size(); ++i) affectanceList_.push_back(i);
  Utils::ShuffleArray(affectanceList_);
  OnResetMagicObject();
}

void TopFloorTeaMachineInsideSections::OnResetMagicObject() {
  for (size_t i = 0; i < sections.size(); ++i) {
    Section& section = sections[i];
    section.touch = nullptr;
    section.angle = 50 + 60 * static_cast<float>(i);
    section.speed = section.shown = section.awake = section.alignedTime = 0;
    section.taps = 0;
    section.mainPivot->SetActive(false);
  }
}

bool TopFloorTeaMachineInsideSections::IsHit(const Section& section, const STTouch& touch) const {
  const Vector3 middle = section.mainPivot->Position(), at = TouchAtZ(touch, middle.z - 1);
  return !section.touch && section.shown > 0.6f && std::abs(at.x - middle.x) < 1.9f &&
         std::abs(at.y - middle.y - 0.5f) < 0.5f;
}

void TopFloorTeaMachineInsideSections::OnTouchStart(STTouch& touch) {
  for (Section& section : sections)
    if (!touch.Used && IsHit(section, touch)) {
      touch.Used = true;
      section.touch = &touch;
      section.lastX = TouchAtZ(touch, section.mainPivot->Position().z).x;
    }
}

// A tap gives it a push to the side that was touched, ever harder.
void TopFloorTeaMachineInsideSections::OnTouchEnd(STTouch& touch) {
  for (Section& section : sections) {
    if (section.touch != &touch) continue;
    const float push = 400 + 1600 * std::min(static_cast<float>(section.taps) / 12, 1.0f);
    section.taps = touch.Tapped() ? section.taps + 1 : 0;
    if (touch.Tapped()) section.speed += section.lastX < section.mainPivot->Position().x ? push : -push;
    section.touch = nullptr;
  }
}

// A sleeper turns those who come before it in the hidden order, ever in the other direction.
void TopFloorTeaMachineInsideSections::Turn(size_t index, float degrees) {
  static constexpr float kMultipliers[] = {0.7f, 1.3f, 0.5f};
  sections[index].angle += degrees;
  for (size_t i = 0; i < affectanceList_.size() && affectanceList_[i] != index; ++i) {
    degrees *= -kMultipliers[i % 3];
    sections[affectanceList_[i]].angle += degrees;
  }
}

void TopFloorTeaMachineInsideSections::Spin(size_t index, float seconds) {
  Section& section = sections[index];
  if (section.touch) {
    const float x = TouchAtZ(*section.touch, section.mainPivot->Position().z).x;
    section.speed = Lerp(section.speed, -(x - section.lastX) / seconds * 55, 20 * seconds);
    section.lastX = x;
  } else {
    section.speed = Lerp(section.speed, 0, 3 * seconds);
    if (std::abs(section.speed) < 40) section.speed = 0;
  }
  const float degrees =
      section.speed * seconds * (magicObject->unlockByDragSequence.IsCompleted() ? 0.1f : 1);
  if (degrees == 0) return;
  Turn(index, degrees);
  section.crack += std::abs(degrees);
  if (section.crack > 60) {
    section.crack = 0;
    AudioManager::PlayEffect(TeaMachineSound(&Fx::crackEffect), 0.0f, kOwn,
                             Note(3 * static_cast<float>(index)));
  }
}

void TopFloorTeaMachineInsideSections::Tick() {
  const float seconds = Time::DeltaTime();
  if (!magicObject->open.HasBegun() || seconds <= 0) return;
  for (size_t i = 0; i < sections.size(); ++i) Spin(i, seconds);
  if (!magicObject->unlockByDragSequence.IsCompleted()) FindAligned(seconds);
}

// Their faces are on both sides: it only counts that they are in line, and can be seen.
void TopFloorTeaMachineInsideSections::FindAligned(float seconds) {
  auto way = [](const Section& section) { return section.mainPivot->LocalRotation() * Vector3(0, 0, 1); };
  float asleep = 0;
  for (Section& section : sections) {
    section.aligned = false;
    for (const Section& other : sections)
      if (&other != &section && std::abs(way(section).x) < 0.75f && std::abs(way(other).x) < 0.75f &&
          std::abs(Dot(way(section), way(other))) > 0.75f)
        section.aligned = section.shown > 0.9f;
    section.alignedTime = section.aligned ? section.alignedTime + seconds : 0;
    asleep += section.aligned ? 0 : section.shown;
  }
  if (asleep > 0.1f)
    sleepingSource_ =
        AudioManager::PlayLoop(TeaMachineSound(&Fx::segment_sleepingLoop), sleepingSource_, 0.0f, asleep / 3);
}

int TopFloorTeaMachineInsideSections::AwakeSections() const {
  return static_cast<int>(
      std::ranges::count_if(sections, [](const Section& section) { return section.alignedTime > 0.5f; }));
}

void TopFloorTeaMachineInsideSections::LateTick() {
  for (size_t i = 0; i < sections.size(); ++i) {
    Place(i, Time::DeltaTime());
    ShowEyes(sections[i], i, Time::DeltaTime());
  }
}

// They sit between the shells, and are squeezed with them. Nearly in line, they are shown in line.
void TopFloorTeaMachineInsideSections::Place(size_t index, float seconds) {
  Section& section = sections[index];
  const float height = magicObject->open.Height(), room = height / TopFloorTeaMachineOpen::kMost;
  const bool out = static_cast<int>(index) < magicObject->open.PoppedSections() && height > 0.15f;
  const float before = std::exchange(section.shown, MoveTowards(section.shown, out ? 1 : 0, 5 * seconds));
  if ((before == 0 && section.shown > 0) || (before == 1 && section.shown < 1))
    AudioManager::PlayEffect(TeaMachineSound(&Fx::segment_bodyShowEffect), 0.0f, kOwn,
                             Note(static_cast<float>(index) * (out ? 2.0f : -1.0f)));
  section.mainPivot->SetActive(section.shown > 0.01f);
  const bool squeezed = magicObject->open.PoppedSections() == 3 && magicObject->open.IsCompleted();
  const float one = squeezed ? height / 3 : TopFloorTeaMachineOpen::kSection;
  const float size = section.shown + 0.25f * std::sin(section.shown * kPi);
  const float fast = std::min(std::abs(section.speed) / 1000, 1.0f);
  const float wide = size * (1.12f - 0.12f * (squeezed ? std::min(1.0f, room) : 1)) * (1 - 0.08f * fast);
  const float high = size * std::max(0.05f, one / TopFloorTeaMachineOpen::kSection) * (1 + 0.06f * fast);
  const float breath = std::sin(static_cast<float>(Time::Now()) * 2.4f + static_cast<float>(index));
  const float shown = std::remainder(section.angle, 360.0f);
  section.mainPivot->SetLocalPosition({0, height - static_cast<float>(index + 1) * one, 0});
  section.mainPivot->SetLocalScale({wide, high * (1 + 0.02f * breath * (1 - section.awake)), wide});
  section.mainPivot->SetLocalEulerAngles({0, rotationCurve(shown < 0 ? shown + 360 : shown), 0});
}

// --- Their eyes

void TopFloorTeaMachineInsideSections::OpenEyes(Section& section, size_t index, float seconds) {
  const bool wakes = section.alignedTime > 0.1f || magicObject->unlockByDragSequence.IsCompleted();
  const float before = std::exchange(section.awake, MoveTowards(section.awake, wakes ? 1 : 0, 6 * seconds));
  if (before == 0 && section.awake > 0) {
    section.blinkTime = 0;
    AudioManager::PlayEffect(TeaMachineSound(&Fx::segment_openEyeDueToAlignmentEffect), 0.0f, kOwn,
                             Note(2 * static_cast<float>(index)));
    TopFloorParticlesHub::PlayAt(
        TopFloor::Here().particlesHub->teaMachineParticles.teaMachineLockedEyeIntoPlaceParticles,
        section.mainPivot->Position() - Vector3(0, 0, 1.2f));
  }
  if (before == 1 && section.awake < 1)
    AudioManager::PlayEffect(TeaMachineSound(&Fx::segment_openEyeFromSleepingEffect), 0.0f, kOwn,
                             Note(-static_cast<float>(index)));
}

// Once they are free: back and forth, with a blink each time.
void TopFloorTeaMachineInsideSections::Wander(Section& section, float seconds) const {
  if (magicObject->unlockByDragSequence.IsCompleted() && (section.wanderTime -= seconds) < 0) {
    section.wanderTime = Random::Range(1.0f, 2.0f);
    section.wanderAngle += kPi * (1 + Random::Range(-0.33f, 0.33f));
    section.wantedLook = Vector3(std::cos(section.wanderAngle), std::sin(section.wanderAngle), 0) *
                         Random::Range(0.15f, 0.35f);
    section.blinkTime = 0;
  }
  section.look =
      Lerp(section.look, section.awake > 0.5f ? section.wantedLook : Vector3(), Clamp01(18 * seconds));
}

// As they hold still in line, they blink one after the other.
void TopFloorTeaMachineInsideSections::ShowEyes(Section& section, size_t index, float seconds) {
  static constexpr int kSleep = 0, kSnore = 1, kSmile = 2;
  OpenEyes(section, index, seconds);
  Wander(section, seconds);
  const float solving = magicObject->unlockByDragSequence.GetNormalizedSolvingTime();
  if (solving > 0 && !magicObject->unlockByDragSequence.IsCompleted() && section.blinkTime > 0.2f &&
      std::fmod(solving + static_cast<float>(index) / 24, 0.125f) < 1 / 24.0f)
    section.blinkTime = 0;
  section.blinkTime += seconds;
  const float blink = section.blinkTime < 0.16f ? std::sin(section.blinkTime / 0.16f * kPi) : 0,
              shut = std::max(1 - section.awake, blink),
              snore = std::max(0.0f,
                               std::sin(static_cast<float>(Time::Now()) * 2.4f + static_cast<float>(index)));
  section.skin->SetBlendShapeWeight(kSleep, 100 * shut * (1 - snore * (1 - section.awake)));
  section.skin->SetBlendShapeWeight(kSnore, 100 * shut * snore * (1 - section.awake));
  section.skin->SetBlendShapeWeight(kSmile, 100 * section.awake);
  for (const Ref<SceneObject>& eye : section.eyes)
    eye->SetLocalRotation(Quaternion::LookRotation(Vector3(section.look.x, section.look.y, 1)));
}

// --- Wake them

void TopFloorTeaMachineUnlockByDrag::OnActivated() {
  magicObject->open.SetSpring(TopFloorTeaMachineOpen::kMost, 0, 100, 10);
}

void TopFloorTeaMachineUnlockByDrag::ActiveTick() {
  if (magicObject->insides.AwakeSections() < 3) {
    if (std::exchange(solvedTime_, 0) > 0)
      AudioManager::PlayEffect(TeaMachineSound(&Fx::alignedSegments_indicationEndEffect));
    return;
  }
  if (solvedTime_ == 0) AudioManager::PlayEffect(TeaMachineSound(&Fx::alignedSegments_indicationStartEffect));
  solvedTime_ += Time::DeltaTime();
  const float share = Clamp01(GetNormalizedSolvingTime());
  source_ = AudioManager::PlayLoop(TeaMachineSound(&Fx::alignedSegments_indicationLoopEffect), source_, 0.0f,
                                   0.4f + 0.6f * share, Lerp(1, Note(8), share));
  if (solvedTime_ < kSolveTime) return;
  AudioManager::PlayEffect(TeaMachineSound(&Fx::alignedIndicationEndEffect));
  TopFloor::Here().travellersManager->ReactionObject();
  Complete();
}

// --- Pump

void TopFloorTeaMachinePumping::OnActivated() {
  OnResetMagicObject();
  magicObject->legs.Unfold(true);
  magicObject->bouncyBall.SetBallStifness(true);
  magicObject->bouncyBall.SetShapeType(TopFloorTeaMachineBouncryBall::ShapeType::Handle);
  magicObject->open.SetPopping(false);
  magicObject->open.SetSpring(TopFloorTeaMachineOpen::kMost, 0.45f * TopFloorTeaMachineOpen::kMost, 200, 18);
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pumping_appearEffect));
}

// Strokes count while the top is held.
void TopFloorTeaMachinePumping::ActiveTick() {
  const float pressed = magicObject->open.Compression();
  const auto& particles = TopFloor::Here().particlesHub->teaMachineParticles;
  if (magicObject->open.IsPulling() && (down_ ? pressed > 0.93f : pressed < 0.07f)) {
    ++strokes_;
    AudioManager::PlayEffect(down_ ? TeaMachineSound(&Fx::pumping_pumpingDownEffect)
                                   : TeaMachineSound(&Fx::pumping_pumpingUpEffect));
    if (down_)
      AudioManager::PlayEffect(TeaMachineSound(&Fx::pumping_pumpPositiveFeedbackEffect), 0.0f, kOwn,
                               Note(1 + 8 * Pressure()));
    TopFloorParticlesHub::PlayAt(down_ ? particles.pumpingTopParticles : particles.pumpingBottomParticles,
                                 magicObject->open.Top().Position());
    down_ = !down_;
  }
  magicObject->head.pressureWeight = Pressure();
  if (Pressure() > 0.1f)
    source_ =
        AudioManager::PlayLoop(TeaMachineSound(&Fx::pumping_teaSpillingLoop), source_, 0.0f, Pressure());
  if (strokes_ >= kStrokes) Complete();
}

void TopFloorTeaMachinePumping::OnCompleted() {
  magicObject->open.ReleaseTouches();
  magicObject->head.pressureWeight = 0;
}

// --- Pour

void TopFloorTeaMachinePouringTea::Fields(FieldVisitor& f) {
  f("throwGlassesTime", throwGlassesTime), f("compactMachineTime", compactMachineTime);
  f("toggleHeadTime", toggleHeadTime), f("lookAtGlasstime", lookAtGlasstime);
  f("startWalkingTime", startWalkingTime), f("startPouringTime", startPouringTime);
  f("walkStartCurve", walkStartCurve), f("openIdleCurve", openIdleCurve);
  f("openDefaultLevel", openDefaultLevel);
}

void TopFloorTeaMachinePouringTea::ThrowGlasses() const {
  TopFloor::Here().glassManager->SpawnGlasses(magicObject->open.Top().Position() + Vector3(0, 0.8f, 0));
  TopFloor::Here().glassManager->SetGlassesMoveble(true);
  TopFloor::Here().travellersManager->ReactionObject();
}

void TopFloorTeaMachinePouringTea::CompactShape() const {
  magicObject->open.SetSpring(openDefaultLevel, 0.22f * TopFloorTeaMachineOpen::kMost, 120, 10);
  magicObject->bouncyBall.SetBallStifness(false);
  magicObject->bouncyBall.SetShapeType(TopFloorTeaMachineBouncryBall::ShapeType::Arrow);
}

void TopFloorTeaMachinePouringTea::ToggleHead() const {
  magicObject->head.SetOut(true);
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_appearEffect));
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_appearTurnEffect));
}

void TopFloorTeaMachinePouringTea::PourTea() const {
  magicObject->head.StartPouring();
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_teaPouringStartEffect));
}

void TopFloorTeaMachinePouringTea::DoUntil(float time) {
  const float moments[] = {throwGlassesTime, compactMachineTime, toggleHeadTime,
                           lookAtGlasstime,  startWalkingTime,   startPouringTime};
  for (; _done < 6 && time >= moments[_done]; ++_done) switch (_done) {
      case 0:
        ThrowGlasses();
        break;
      case 1:
        CompactShape();
        break;
      case 2:
        ToggleHead();
        break;
      case 3:
        magicObject->head.LookAtGlass();
        break;
      case 4:
        magicObject->locomotion.StartWalking();
        break;
      default:
        PourTea();
    }
}

// A slow circle around its place.
void TopFloorTeaMachinePouringTea::Walk(float seconds) {
  _walkTime += seconds * walkStartCurve(_walkTime + 0.1f);
  const float angle = kPi / 2 + _walkTime;
  magicObject->locomotion.SetTarget(magicObject->locomotion.Home() +
                                    Vector3(std::cos(angle), 0, 0.6f * std::sin(angle)));
}

void TopFloorTeaMachinePouringTea::ActiveTick() {
  const float seconds = Time::DeltaTime();
  DoUntil(_activeTime += seconds);
  if (_done > 1)
    magicObject->open.SetSpring(openDefaultLevel + openIdleCurve(static_cast<float>(Time::Now())),
                                0.22f * TopFloorTeaMachineOpen::kMost, 120, 10);
  if (_done > 4) Walk(seconds);
  if (_done < 6) return;
  const Vector3 stream = magicObject->head.StreamPlace();
  source_ = AudioManager::PlayLoop(TeaMachineSound(&Fx::pouring_teaPouringLoop), source_, stream);
  const bool fills = TopFloor::Here().glassManager->FillGlassAt(stream);  // then it takes its time
  magicObject->head.SetTurningSpeed(fills ? 0.1f : 1);
  if (fills) magicObject->locomotion.StopWalkingFor(0.2f);
  if (!TopFloor::Here().glassManager->AreAllGlassesFilled()) return;
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_teaPouringEndEffect));
  Complete();
}

void TopFloorTeaMachinePouringTea::OnCompleted() {
  DoUntil(1000);
  TopFloor::Here().glassManager->FillAllGlasses();
  magicObject->head.StopPouring();
  magicObject->locomotion.GoHome();
  magicObject->locomotion.StopWalkingFor(0.5f);
}

// --- Serve

void TopFloorTeaMachineTeaGlassesOnPlates::OnActivated() {
  TopFloor::Here().plateManager->SetWaitingForObjects(true);
  closed_ = false;
}

// At home again it is glad, and then it folds up, whether all is served or not.
void TopFloorTeaMachineTeaGlassesOnPlates::ActiveTick() {
  if (magicObject->locomotion.speed < 0.1f) magicObject->head.StartCelebration();
  if (magicObject->head.HasCelebrated() && !std::exchange(closed_, true)) {
    magicObject->open.CloseCompletely();
    magicObject->head.SetOut(false);
    magicObject->legs.Unfold(false);
    magicObject->bouncyBall.HideBall();
  }
  if (TopFloor::Here().plateManager->ArePlatesReady()) Complete();
}

void TopFloorTeaMachineTeaGlassesOnPlates::OnCompleted() {
  TopFloor::Here().glassManager->SetGlassesMoveble(false);
  if (!TopFloor::Here().plateManager->ArePlatesReady()) TopFloor::Here().glassManager->PutGlassesOnPlates();
}

void TopFloorTeaMachineTeaGlassesOnPlates::OnResetMagicObject() {
  TopFloor::Here().plateManager->SetWaitingForObjects(false);
}

}  // namespace Creakhall

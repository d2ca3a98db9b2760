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
  f("insides", insides), f("body", body), f("endingSequence", endingSequence);
}

void TopFloorTeaMachine::Init() {
  InitSubComponent(insides);
  InitSubComponent(open);
  InitSubComponent(unlockByDragSequence);
  InitSubComponent(pumpingSequence);
  InitSubComponent(pouringTeaSequence);
  InitSubComponent(puttingGlassesOnPlatesSequence);
  InitSubComponent(endingSequence);
  InitSubComponent(body);
}

void TopFloorTeaMachine::OnShowMagicObject() {
  TopFloorMagicObject::OnShowMagicObject();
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

void TopFloorTeaMachineOpen::OnTouchStart(STTouch& touch) {
  if (touch_ || touch.Used || closed_) return;
  const Vector3 top = magicObject->body.Top().Position() + Vector3(0, 0.5f, 0), at = TouchAtZ(touch, top.z);
  if (std::abs(at.x - top.x) > 1.5f || at.y < top.y - 0.55f || at.y > top.y + 1.3f) {
    if (height_.value <= 0.05f) magicObject->body.Bounce();
    return;
  }
  touch.Used = true;
  touch_ = &touch;
  grabbed_ = at.y - height_.value;
  magicObject->body.Bounce();
  AudioManager::PlayEffect(magicObject->pumpingSequence.IsActive()
                               ? TeaMachineSound(&Fx::pumping_touchPressEffect)
                               : TeaMachineSound(&Fx::opening_touchPressEffect),
                           &touch);
}

void TopFloorTeaMachineOpen::OnTouchEnd(STTouch& touch) {
  if (touch_ != &touch) return;
  touch_ = nullptr;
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
  if (!HasBegun()) return;
  const float ceiling =
      pops_ && popped_ < 3 ? static_cast<float>(popped_ + 1) * kSection - 0.15f : kMost * 1.04f;
  const float wished =
      touch_ && !closed_ ? TouchAtZ(*touch_, magicObject->body.Top().Position().z).y - grabbed_ : rest_;
  height_.Tick(std::clamp(wished, lowest_, kMost * 1.04f), Time::DeltaTime(), {stiffness_, damping_});
  height_.KeepWithin(lowest_, ceiling);
  if (pops_) PopSections(ceiling);
  if (height_.value > 0.9f * kMost) Complete();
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
    section.pivot->SetActive(false);
  }
}

bool TopFloorTeaMachineInsideSections::IsHit(const Section& section, const STTouch& touch) const {
  const Vector3 middle = section.pivot->Position(), at = TouchAtZ(touch, middle.z - 1);
  return !section.touch && section.shown > 0.6f && std::abs(at.x - middle.x) < 1.7f &&
         std::abs(at.y - middle.y) < 0.42f;
}

void TopFloorTeaMachineInsideSections::OnTouchStart(STTouch& touch) {
  for (Section& section : sections)
    if (!touch.Used && IsHit(section, touch)) {
      touch.Used = true;
      section.touch = &touch;
      section.lastX = TouchAtZ(touch, section.pivot->Position().z).x;
    }
}

// A tap gives it a push to the side that was touched.
void TopFloorTeaMachineInsideSections::OnTouchEnd(STTouch& touch) {
  for (Section& section : sections) {
    if (section.touch != &touch) continue;
    if (touch.Tapped()) section.speed += section.lastX < section.pivot->Position().x ? 420 : -420;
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
    const float x = TouchAtZ(*section.touch, section.pivot->Position().z).x;
    section.speed = Lerp(section.speed, -(x - section.lastX) / seconds * 55, 20 * seconds);
    section.lastX = x;
  } else {
    section.speed = Lerp(section.speed, 0, 3 * seconds);
    if (std::abs(section.speed) < 40) section.speed = 0;
  }
  if (section.speed == 0 && !section.touch) {  // nearly in line it settles there
    const float off = section.angle - 180 * std::round(section.angle / 180);
    if (std::abs(off) < 40) section.angle -= off * std::min(1.0f, 4 * seconds);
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
  auto way = [](const Section& section) { return Quaternion::Euler(0, section.angle, 0) * Vector3(0, 0, 1); };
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

// They sit between the shells, and are squeezed with them.
void TopFloorTeaMachineInsideSections::Place(size_t index, float seconds) {
  Section& section = sections[index];
  const float height = magicObject->open.Height(), room = height / TopFloorTeaMachineOpen::kMost;
  const bool out = static_cast<int>(index) < magicObject->open.PoppedSections() && height > 0.15f;
  section.shown = MoveTowards(section.shown, out ? 1 : 0, 5 * seconds);
  section.pivot->SetActive(section.shown > 0.01f);
  const bool squeezed = magicObject->open.PoppedSections() == 3 && magicObject->open.IsCompleted();
  const float one = squeezed ? height / 3 : TopFloorTeaMachineOpen::kSection;
  const float size = section.shown + 0.25f * std::sin(section.shown * kPi);
  const float wide = size * (1.12f - 0.12f * (squeezed ? std::min(1.0f, room) : 1));
  const float high = size * std::max(0.05f, one / TopFloorTeaMachineOpen::kSection);
  const float breath = std::sin(static_cast<float>(Time::Now()) * 2.4f + static_cast<float>(index));
  section.pivot->SetLocalPosition({0, height - (static_cast<float>(index) + 0.5f) * one, 0});
  section.pivot->SetLocalScale({wide, high * (1 + 0.02f * breath * (1 - section.awake)), wide});
  section.pivot->SetLocalEulerAngles({0, section.angle, 0});
}

void TopFloorTeaMachineInsideSections::ShowEyes(Section& section, size_t index, float seconds) {
  const bool wakes = section.alignedTime > 0.1f || magicObject->unlockByDragSequence.IsCompleted();
  const float before = std::exchange(section.awake, MoveTowards(section.awake, wakes ? 1 : 0, 6 * seconds));
  if (before == 0 && section.awake > 0) {
    AudioManager::PlayEffect(TeaMachineSound(&Fx::segment_openEyeDueToAlignmentEffect), 0.0f, kOwn,
                             Note(2 * static_cast<float>(index)));
    TopFloorParticlesHub::PlayAt(TopFloor::Here().particlesHub->lockedEyeParticles,
                                 section.pivot->Position() - Vector3(0, 0, 1.2f));
  }
  if (before == 1 && section.awake < 1)
    AudioManager::PlayEffect(TeaMachineSound(&Fx::segment_openEyeFromSleepingEffect), 0.0f, kOwn,
                             Note(-static_cast<float>(index)));
  section.blink -= seconds;
  if (section.blink < -0.12f) section.blink = Random::Range(1.0f, 3.5f);
  section.eyesClosed->SetActive(section.awake < 0.5f);
  section.eyesOpen->SetActive(section.awake >= 0.5f);
  section.eyesOpen->SetLocalScale({1, section.blink < 0 ? 0.15f : section.awake, 1});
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
  magicObject->body.SetLegs(true);
  magicObject->open.SetPopping(false);
  magicObject->open.SetSpring(TopFloorTeaMachineOpen::kMost, 0.45f * TopFloorTeaMachineOpen::kMost, 200, 18);
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pumping_appearEffect));
}

// Strokes count while the top is held.
void TopFloorTeaMachinePumping::ActiveTick() {
  const float pressed = magicObject->open.Compression();
  const TopFloorParticlesHub& particles = *TopFloor::Here().particlesHub;
  if (magicObject->open.IsPulling() && (down_ ? pressed > 0.93f : pressed < 0.07f)) {
    ++strokes_;
    AudioManager::PlayEffect(down_ ? TeaMachineSound(&Fx::pumping_pumpingDownEffect)
                                   : TeaMachineSound(&Fx::pumping_pumpingUpEffect));
    if (down_)
      AudioManager::PlayEffect(TeaMachineSound(&Fx::pumping_pumpPositiveFeedbackEffect), 0.0f, kOwn,
                               Note(1 + 8 * Pressure()));
    TopFloorParticlesHub::PlayAt(particles.pumpingParticles, magicObject->body.Top().Position());
    down_ = !down_;
  }
  if (Pressure() > 0.1f) {
    source_ =
        AudioManager::PlayLoop(TeaMachineSound(&Fx::pumping_teaSpillingLoop), source_, 0.0f, Pressure());
    particles.pumpingPressureParticles->Owner().SetPosition(magicObject->body.Top().Position() +
                                                            Vector3(0, 1, 0));
    particles.pumpingPressureParticles->emission.rateOverTime = 30 * Pressure();
    particles.pumpingPressureParticles->Play();
  }
  if (strokes_ >= kStrokes) Complete();
}

void TopFloorTeaMachinePumping::OnCompleted() {
  magicObject->open.ReleaseTouches();
  TopFloor::Here().particlesHub->pumpingPressureParticles->Stop();
}

// --- Pour

void TopFloorTeaMachinePouringTea::OnActivated() { Forget(); }

void TopFloorTeaMachinePouringTea::ThrowGlasses() {
  if (std::exchange(thrown_, true)) return;
  TopFloor::Here().glassManager->SpawnGlasses(magicObject->body.Top().Position() + Vector3(0, 0.8f, 0));
  TopFloor::Here().glassManager->SetGlassesMoveble(true);
  TopFloor::Here().travellersManager->ReactionObject();
}

void TopFloorTeaMachinePouringTea::ActiveTick() {
  static constexpr float kThrows = 0.5f, kShrinks = 1.6f, kHead = 2.2f, kPours = 3.4f;  // seconds
  const float before = std::exchange(time_, time_ + Time::DeltaTime());
  auto now = [&](float moment) { return before < moment && time_ >= moment; };
  if (time_ > kThrows) ThrowGlasses();
  if (now(kShrinks))
    magicObject->open.SetSpring(0.4f * TopFloorTeaMachineOpen::kMost, 0.3f * TopFloorTeaMachineOpen::kMost,
                                120, 10);
  if (now(kHead)) {
    magicObject->body.SetHead(true);
    AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_appearEffect));
  }
  if (time_ < kPours) return;
  if (!std::exchange(poured_, true)) {
    magicObject->body.SetPouring(true);
    AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_teaPouringStartEffect));
  }
  source_ = AudioManager::PlayLoop(TeaMachineSound(&Fx::pouring_teaPouringLoop), source_,
                                   magicObject->body.StreamPlace());
  const bool fills =
      TopFloor::Here().glassManager->FillGlassAt(magicObject->body.StreamPlace());  // then it takes its time
  magicObject->body.SetPouringSpeed(fills ? 3 : 26);
  if (!fills) walked_ += 0.6f * Time::DeltaTime();
  magicObject->body.WalkTo(trans->Parent()->Position() +
                           Vector3(0.7f * std::sin(walked_), 0, 0.35f * std::cos(walked_)));
  if (!TopFloor::Here().glassManager->AreAllGlassesFilled()) return;
  AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_teaPouringEndEffect));
  Complete();
}

void TopFloorTeaMachinePouringTea::OnCompleted() {
  ThrowGlasses();
  TopFloor::Here().glassManager->FillAllGlasses();
  magicObject->body.SetPouring(false);
  magicObject->body.GoHome();
}

// --- Serve

void TopFloorTeaMachineTeaGlassesOnPlates::OnActivated() {
  TopFloor::Here().plateManager->SetWaitingForObjects(true);
  time_ = 0;
  closed_ = false;
}

// It is glad, and then it folds up, whether all is served or not.
void TopFloorTeaMachineTeaGlassesOnPlates::ActiveTick() {
  const float before = std::exchange(time_, time_ + Time::DeltaTime());
  if (before < 1 && time_ >= 1) magicObject->body.Celebrate();
  if (time_ > 2.5f && !std::exchange(closed_, true)) {
    magicObject->open.CloseCompletely();
    magicObject->body.SetHead(false);
    magicObject->body.SetLegs(false);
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

// --- Head, legs and ball

void TopFloorTeaMachineBody::Fields(FieldVisitor& f) {
  f("floorPivot", floorPivot), f("topShell", topShell), f("ball", ball), f("head", head), f("spout", spout);
  f("legs", legs);
}

void TopFloorTeaMachineBody::Setup() {
  home_ = target_ = trans->Position();
  OnResetMagicObject();
}

void TopFloorTeaMachineBody::OnResetMagicObject() {
  legsOut_ = headOut_ = false;
  unfold_ = appear_ = speed_ = turn_ = 0;
  bounce_ = celebrate_ = 10;
  SetPouring(false);
  trans->SetPosition(home_);
  GoHome();
  Tick();
}

void TopFloorTeaMachineBody::SetPouring(bool pours) {
  pours_ = pours;
  if (pours)
    TopFloor::Here().particlesHub->waterStreamParticles->Play();
  else
    TopFloor::Here().particlesHub->waterStreamParticles->Stop();
}

Vector3 TopFloorTeaMachineBody::StreamPlace() const {
  const Vector3 way = head->Rotation() * Vector3(0, 0, -1), from = spout->Position();
  return {from.x + way.x * 1.65f, TopFloor::Table().Position().y, from.z + way.z * 1.65f};
}

void TopFloorTeaMachineBody::Tick() {
  const float seconds = Time::DeltaTime();
  bounce_ += seconds;
  celebrate_ += seconds;
  Walk(seconds);
  MoveLegs(seconds);
  topShell->SetLocalPosition({0, magicObject->open.Height(), 0});
  MoveHead(seconds);
  MoveBall();
}

void TopFloorTeaMachineBody::Walk(float seconds) {
  const Vector3 way = target_ - trans->Position();
  speed_ = Lerp(speed_, std::min(1.2f, way.Length() * 2), 6 * seconds);
  if (way.Length() > 0.01f)
    trans->SetPosition(trans->Position() + way.Normalized() * std::min(way.Length(), speed_ * seconds));
}

// They take turns.
void TopFloorTeaMachineBody::MoveLegs(float seconds) {
  unfold_ = MoveTowards(unfold_, legsOut_ ? 1 : 0, 2 * seconds);
  if (IsWalking()) walkTime_ += seconds * 2.2f;
  const int step = static_cast<int>(walkTime_ * 2);
  if (unfold_ == 1 && step != std::exchange(lastStep_, step))
    AudioManager::PlayEffect(TeaMachineSound(&Fx::pouring_footstepEffect), trans->Position(), kOwn,
                             Note(static_cast<float>(step % 3)));
  const float size = unfold_ + 0.2f * std::sin(unfold_ * kPi),
              bob = IsWalking() ? 0.06f * std::abs(std::sin(walkTime_ * 2 * kPi)) : 0;
  floorPivot->SetLocalPosition({0, 0.5f * size + bob + celebrateCurve_(celebrate_), 0});
  floorPivot->SetLocalEulerAngles({0, 0, IsWalking() ? 4 * std::sin(walkTime_ * 2 * kPi) : 0});
  for (size_t i = 0; i < legs.size(); ++i) {
    const float phase = std::sin((walkTime_ + static_cast<float>(i % 2) * 0.5f) * 2 * kPi);
    legs[i]->SetActive(unfold_ > 0.02f);
    legs[i]->SetLocalScale(
        {1, std::max(0.01f, size * (IsWalking() ? 1 - 0.25f * std::max(0.0f, phase) : 1)), 1});
  }
}

void TopFloorTeaMachineBody::MoveHead(float seconds) {
  appear_ = MoveTowards(appear_, headOut_ ? 1 : 0, 1.6f * seconds);
  if (pours_) turn_ += pouringSpeed_ * seconds;
  const float out = SmoothStep(0, 1, appear_) + 0.15f * std::sin(appear_ * kPi);
  const float dance = celebrate_ / celebrateCurve_.Duration();
  head->SetActive(appear_ > 0.01f);
  head->SetLocalPosition({0, 0.35f + 0.75f * out, 0});
  head->SetLocalScale(std::max(0.01f, out));
  head->SetLocalEulerAngles({0, turn_ + (dance < 1 ? 360 * dance : 0), 0});
  const auto& pumping = magicObject->pumpingSequence;
  const float shiver =
      pumping.IsActive() ? pumping.Pressure() * std::sin(static_cast<float>(Time::Now()) * 50) : 0;
  topShell->SetLocalEulerAngles({2.4f * shiver, 0, 3.6f * shiver});
  const TopFloorParticlesHub::Particles& stream = TopFloor::Here().particlesHub->waterStreamParticles;
  stream->Owner().SetPosition(spout->Position());
  stream->Owner().SetRotation(spout->Rotation());
}

// A handle that gives way when it is touched; the head comes out under it.
void TopFloorTeaMachineBody::MoveBall() {
  const float hop = bounceCurve_(bounce_), size = 1 - Clamp01(appear_ * 3), wide = size * (1 - 0.25f * hop);
  ball->SetActive(size > 0);
  ball->SetLocalPosition({0, 1.15f + 0.35f * hop, 0});
  ball->SetLocalScale({wide, size * (1 + 0.35f * hop), wide});
}

}  // namespace Creakhall

/*
 * Runs a box that shoots toys into the room and takes idle ones back. A toy waits switched off in
 * disabledToys_, flies in the shooter's list, lies about in activeToys_, and goes home through the
 * recycler's list, which ends in AddToQueue. While it flies or goes home it is in neither list of
 * the box. Tick recycles when the box runs low or the room is too full, and shoots while the lid
 * is held open; a tap on the lid shoots one as well.
 */
#include "modules/Creakhall/kitchen/toys/KitchenToyDispenser.h"

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/physics3d/Physics3D.h"
#include "modules/Creakhall/kitchen/Kitchen.h"
#include "modules/Creakhall/saves/Achievements.h"
#include "modules/Creakhall/touch/STTouchPriority.h"
#include "toolkit/touch/RoradeVoriz.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

// --- Out of the box

void KitchenToyDispenserShooter::Init() { dispenser_ = &*trans->Get<KitchenToyDispenser>(); }

void KitchenToyDispenserShooter::ShootToy(KitchenToy& toy) {
  const Vector3 mouth = shootDirection->Position(), way = shootDirection->Right();
  const float height = Random::Range(-SHOOT_HEIGHT_VARIANCE, SHOOT_HEIGHT_VARIANCE);
  toy.Owner().SetPosition(mouth + Vector3(0, height, 0));
  toy.Owner().SetEulerAngles({0, 0, static_cast<float>(Random::Range(0, 360))});
  // RemoveFromQueueAt has just switched the colliders on; they go off again, so that the toy hits
  // nothing until Tick sees it at the end of the path.
  toy.EnableColliders(false);
  Rigidbody2D& body = toy.Body();
  body.SetIsKinematic(false);
  // Each axis draws its own random numbers, so the direction varies as well as the speed. An axis
  // with share 0 still gets up to SHOOT_VARIANCE either way.
  auto speed = [](float share) {
    return share * SHOOT_SPEED * Random::Range(0.9f, 1.1f) + Random::Range(-SHOOT_VARIANCE, SHOOT_VARIANCE);
  };
  body.SetVelocity({speed(way.x), speed(way.y)});
  body.SetAngularVelocity(SHOOT_ANGULAR_SPEED * Random::Range(0.9f, 1.1f));
  if (std::ranges::find(shootKitchenToys_, &toy) == shootKitchenToys_.end())
    shootKitchenToys_.emplace_back(&toy);
  toy.OnShootOut();
}

void KitchenToyDispenserShooter::Tick() {
  // Backwards, because a toy that arrives is erased on the way.
  for (size_t i = shootKitchenToys_.size(); i-- > 0;) {
    const Ref<KitchenToy> toy = shootKitchenToys_[i];
    Vector3 place = toy->Owner().Position();
    const float time = shotSpline->ClosestTimeFromPoint(place, 10);
    const bool isThere = time >= 0.98f;
    // The body flies freely in x and y, and the path only lends its depth. At the end the toy is
    // put at z = 0, before it can collide again.
    place.z = isThere ? 0 : shotSpline->GetPoint(time).z;
    toy->Owner().SetPosition(place);
    if (!isThere) continue;
    toy->EnableColliders(true);
    shootKitchenToys_.erase(shootKitchenToys_.begin() + static_cast<ptrdiff_t>(i));
    dispenser_->AddToActive(*toy);
  }
}

// --- And back

void KitchenToyDispencerRecycler::Fields(FieldVisitor& f) {
  f("recycleType", recycleType), f("jumpOfSpline", jumpOfSpline), f("jumpProggress", jumpProggress);
}

void KitchenToyDispencerRecycler::Init() { dispenser_ = &*trans->Get<KitchenToyDispenser>(); }

float KitchenToyDispencerRecycler::RecycleTime() const {
  // In seconds. Even the shortest kind passes through Tick, so all three come back to the box in
  // the same way.
  if (recycleType == ResycleType::Jump) return 1;
  return recycleType == ResycleType::Scale ? 0.1f : 0.01f;
}

void KitchenToyDispencerRecycler::Add(KitchenToy& toy) {
  toy.DropShadow();
  if (recycleType == ResycleType::Jump) {
    toy.EnableColliders(false);
    // Physics must not move the toy while Move sets its position every frame.
    toy.Body().SetIsKinematic(true);
  }
  recycleList_.push_back({&toy, toy.Owner().Position(), Time::Now(), Random::Range(-5.0f, 5.0f)});
  if (const auto& drops = Kitchen::Instance()->stickyParticles) drops->RemoveParticlesOnObject(toy.Owner());
}

void KitchenToyDispencerRecycler::Move(const ToyRecycle& entry, float share) const {
  SceneObject& toy = entry.toy->Owner();
  if (recycleType == ResycleType::Scale) toy.SetLocalScale(1 - share);
  if (recycleType != ResycleType::Jump) return;
  // It starts where it lies, and ends in the box.
  const Vector3 hop = jumpOfSpline->GetPoint(share) - jumpOfSpline->GetPoint(0),
                whole = jumpOfSpline->GetPoint(1) - jumpOfSpline->GetPoint(0);
  const Vector3 home = trans->Position() - entry.startPos;
  // Taking whole * share from the hop leaves only the arc: halfway along a path from (0, 0) to (4,
  // 0) that passes (2, 3), it is (0, 3). The way home is added instead, so share 0 is the start
  // and share 1 the box. The sideways swing is 0 at both ends; halfway, an xVelocity of 4 adds 1.
  toy.SetPosition(entry.startPos + Lerp(Vector3(), home, share) + hop - whole * share +
                  Vector3(share * (1 - share) * entry.xVelocity, 0, 0));
}

void KitchenToyDispencerRecycler::Tick() {
  for (size_t i = recycleList_.size(); i-- > 0;) {
    const ToyRecycle entry = recycleList_[i];
    // Time gives 0 to 1 and the curve shapes it. The curve has to reach 1, as nothing else ends an
    // entry.
    const float share = jumpProggress(static_cast<float>(Time::Now() - entry.timestamp) / RecycleTime());
    if (share < 1) {
      Move(entry, share);
      continue;
    }
    // Undoes the shrinking, or the toy would be tiny when it next comes out.
    entry.toy->Owner().SetLocalScale(1);
    recycleList_.erase(recycleList_.begin() + static_cast<ptrdiff_t>(i));
    dispenser_->AddToQueue(*entry.toy, true);
  }
}

// --- What flies along

void KitchenToyDispenserParticles::Spit(bool spits) const {
  // Called every frame, so it acts only when the state changes.
  if (toySpitParticle->IsEmitting() != spits) spits ? toySpitParticle->Play() : toySpitParticle->Stop();
}

void KitchenToyDispenserParticles::PlayToyShootOut() const {
  toyShootOutParticle->Play();
  AudioManager::PlayEffect(Sound(&KitchenAudioHub::toyDispenserOutOfToys),
                           toyShootOutParticle->Owner().Position());
}

void KitchenToyDispenserParticles::Tick() {
  for (float& delay : delays_)
    if ((delay -= Time::DeltaTime()) <= 0) PlayToyShootOut();
  // Uses the same test as the loop above, so a delay that has gone off is removed at once and goes
  // off only once.
  std::erase_if(delays_, [](float delay) { return delay <= 0; });
}

// --- The box

void KitchenToyDispenser::Fields(FieldVisitor& f) {
  f("lid", lid), f("shooter", shooter), f("recycler", recycler), f("particles", particles);
  f("positioner", positioner), f("shootOutFrequency", shootOutFrequency);
  f("toyCollider", toyCollider);
}

void KitchenToyDispenser::Init() {
  lidCollider_ = GetBelow<Collider3D>();
  for (Toolkit::SubComponent* part :
       std::initializer_list<Toolkit::SubComponent*>{&lid, &shooter, &recycler, &particles})
    AddSubComponent(*part);
}

void KitchenToyDispenser::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &KitchenToyDispenser::OnTouch},
                                                     STTouchPriority::PLAYER);
}

void KitchenToyDispenser::LateSetup() {
  // Without music data there are no beats, and the box works without them. Unsetup ends the
  // subscription kept in heard_.
  if (const auto& beats = Kitchen::Instance()->kitchenMusicAudioMarkerData)
    heard_.To(beats->OnMarkerTrigger, this, &KitchenToyDispenser::OnBeat);
}

void KitchenToyDispenser::Unsetup() { heard_.End(); }

void KitchenToyDispenser::Register(KitchenToy& toy) {
  if (toy.Owner().IsActive())
    AddToActive(toy);
  else
    AddToQueue(toy, true);
}

void KitchenToyDispenser::AddToQueue(KitchenToy& toy, bool animate) {
  toy.EnableColliders(false);
  toy.Body().SetIsKinematic(true);
  // This runs the toy's OnDisable, which frees it from its holders and drops its shadow.
  toy.Owner().SetActive(false);
  // A toy that is queued already isn't added twice, and neither its OnRecycle nor the lid is
  // played again.
  if (std::ranges::find(disabledToys_, &toy) == disabledToys_.end()) {
    disabledToys_.emplace_back(&toy);
    toy.OnRecycle();
    if (animate) lid.PlayRecieveToy();
  }
  std::erase(activeToys_, &toy);
}

// Ready to play; nobody counts it as lying about yet.
Ref<KitchenToy> KitchenToyDispenser::RemoveFromQueueAt(size_t index) {
  // Keeps its own reference, since the next line erases the entry; an index past the end throws.
  const Ref<KitchenToy> toy = disabledToys_.at(index);
  disabledToys_.erase(disabledToys_.begin() + static_cast<ptrdiff_t>(index));
  toy->EnableColliders(true);
  toy->Body().SetIsKinematic(false);
  toy->Owner().SetActive(true);
  return toy;
}

Ref<KitchenToy> KitchenToyDispenser::GetToy(ToyShapeEnum toyShape) {
  auto isOfKind = [&](const Ref<KitchenToy>& toy) { return toy->toyShape == toyShape; };
  // One that lies about is preferred. Otherwise a waiting one is switched on where it is, without
  // a flight. A toy that flies or is on its way home isn't found, so the result can be none
  // although the kind exists.
  if (auto found = std::ranges::find_if(activeToys_, isOfKind); found != activeToys_.end()) return *found;
  const auto waits = std::ranges::find_if(disabledToys_, isOfKind);
  if (waits == disabledToys_.end()) return nullptr;
  const Ref<KitchenToy> toy = RemoveFromQueueAt(static_cast<size_t>(waits - disabledToys_.begin()));
  AddToActive(*toy);
  return toy;
}

void KitchenToyDispenser::CleanPlayArea() {
  // Backwards, because AddToQueue erases the toy from this list.
  for (size_t i = activeToys_.size(); i-- > 0;) AddToQueue(*activeToys_[i], false);
}

void KitchenToyDispenser::RecycleToy(KitchenToy& toy) {
  recycler.Add(toy);
  // Once it is out of the list, TriggerRecycle can't choose the same toy again while it is on its
  // way.
  std::erase(activeToys_, &toy);
}

int KitchenToyDispenser::NumbActiveRecycableToys() const {
  return static_cast<int>(
      std::ranges::count_if(activeToys_, [](const auto& toy) { return toy->IsAvailableForRecycling(); }));
}

bool KitchenToyDispenser::CanShoot() const {
  // ShootToy takes the first toy in the queue without looking, so the queue itself must not be
  // empty.
  return NumbAvalableToysInQueue() >= AVAILABLE_POOL_SIZE && !disabledToys_.empty() &&
         NumbToysLeftToShootOut() > 0;
}

void KitchenToyDispenser::TriggerRecycle() {
  // Takes the first idle toy in the list, and one at most. If all are held or touched, nothing
  // happens and a later Tick tries again.
  const auto found =
      std::ranges::find_if(activeToys_, [](const auto& toy) { return toy->IsAvailableForRecycling(); });
  if (found != activeToys_.end()) RecycleToy(**found);
}

// What a trunk has taken is in the box again.
void KitchenToyDispenser::TakeBackSwallowed() {
  for (size_t i = activeToys_.size(); i-- > 0;)
    if (!activeToys_[i]->Owner().IsActive()) AddToQueue(*activeToys_[i], true);
}

float KitchenToyDispenser::ShootInterval() const {
  // Divided as floats, or part of a pool would become 0: with room for half a pool the curve is
  // read at 0.5.
  const float room = static_cast<float>(NumbToysLeftToShootOut()) / AVAILABLE_POOL_SIZE;
  return shootOutFrequency(room) * SHOOT_INTERVALL_MACHINEGUN;
}

void KitchenToyDispenser::Tick() {
  // Comes first, so that the counts below include what has just come back.
  TakeBackSwallowed();
  if (NumbAvalableToysInQueue() < AVAILABLE_POOL_SIZE) TriggerRecycle();
  if (static_cast<int>(activeToys_.size()) > MAX_TOYS_IN_SCENE) TriggerRecycle();
  if (IsHeldOpen() && Time::Now() - shootTimeStamp_ > ShootInterval() && CanShoot()) ShootToy();
  if (positioner && positioner->Owner().IsActive()) Owner().SetPosition(positioner->Owner().Position());
  PlaceToyCollider();
  particles.Spit(lid.IsOpen());
}

// Toys live in a plane of their own: there it stands where the box is seen from downstairs.
void KitchenToyDispenser::PlaceToyCollider() const {
  const Vector3 eye = Kitchen::Instance()->cameraController->PlaceOf(0), box = Owner().Position();
  // Follows the line from the eye through the box to z = 0. With the eye at z -10 and the box at 5
  // the factor is -10 / -15, two thirds, and -10 + 15 * 2/3 = 0. The two must differ in depth.
  const Vector3 place = eye + (box - eye) * (eye.z / (eye.z - box.z));
  if (Distance(toyCollider->Position(), place) > 0.001f) toyCollider->SetPosition(place);
}

void KitchenToyDispenser::OnBeat() {
  // Half the interval is enough here, and shootTimeStamp_ isn't renewed, so an empty box puffs on
  // each following beat while it is held open.
  if (IsHeldOpen() && Time::Now() - shootTimeStamp_ > ShootInterval() / 2 && !CanShoot())
    particles.PlayToyShootOut();
}

Ref<KitchenToy> KitchenToyDispenser::ShootToy() {
  // Set even if nothing can be shot, so a failed tap also delays the next shot from Tick.
  shootTimeStamp_ = Time::Now();
  if (!CanShoot()) return nullptr;
  const Ref<KitchenToy> toy = RemoveFromQueueAt(0);
  // A release sound that is still playing isn't started over by the next toy.
  if (!source_ || !source_->Source || !source_->Source->IsPlaying())
    source_ = Toolkit::VezaraVeved::Instance()->PlayEffect(Sound(&KitchenAudioHub::toyDispenserRelease));
  shooter.ShootToy(*toy);
  Log::Info("[Kitchen] A toy flies out of the box");
  if (!std::exchange(isShotAchievement_, true))
    Achievements::SetAchievementCompleted(Achievements::AchievementsList::toySpitt);
  return toy;
}

void KitchenToyDispenser::OnTouch(const Toolkit::TouchList& touches) {
  if (lidTouch_ && lidTouch_->Ended()) {
    const bool wasTapped = lidTouch_->Tapped();
    // The lid lets go before lidTouch_ is cleared; after that a new press in the same list can
    // take hold at once.
    lid.ClearTouch();
    lidTouch_ = nullptr;
    // A tap shoots without waiting for the interval, and gives a puff instead if there is no toy
    // to shoot.
    if (wasTapped && !ShootToy()) particles.PlayToyShootOut(0.05f);
  }
  if (lidTouch_) return;
  for (STTouch* touch : touches) {
    RaycastHit3D hit;
    // Only a fresh press that nobody has used can take the lid; a finger that slides onto it
    // doesn't. Marking it as used tells the others that it is taken.
    if (touch->State != STTouchState::Press || touch->Used ||
        !lidCollider_->Raycast(touch->ToRay(), 100, hit))
      continue;
    touch->Used = true;
    lidTouch_ = touch;
    lid.RegisterTouch(*touch);
    AudioManager::PlayEffect(Sound(&KitchenAudioHub::toyDispenserGrab), touch);
    return;
  }
}

}  // namespace Creakhall

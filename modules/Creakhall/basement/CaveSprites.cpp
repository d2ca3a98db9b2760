/*
 * Fills the cave with singers, ghosts and dancers that answer to fingers and to the monster's
 * music. The manager makes them from templates, gives each its place and updates them from one
 * list. The music controller turns how far the instruments are pulled into material values, spline
 * speeds and the call for singers to come or go. The touch controller gives a finger to one sprite
 * and later tells it when the finger is gone.
 */
#include "modules/Creakhall/basement/CaveSprites.h"

#include "engine/core/Random.h"
#include "engine/physics3d/Physics3D.h"
#include "engine/scene/World.h"
#include "modules/Creakhall/basement/Basement.h"
#include "modules/Creakhall/basement/BasementAudioHub.h"
#include "modules/Creakhall/saves/Achievements.h"

using namespace engine;

namespace Creakhall {

// --- What all have in common

void TouchSprite::Fields(FieldVisitor& f) {
  f("spriteBodyRef", spriteBodyRef), f("spriteColliderRef", spriteColliderRef);
}

void TouchSprite::Initialize(BasementSpriteManager& manager) {
  spriteManager = &manager;
  spriteBodyInitLocalPos = spriteBodyRef->LocalPosition();
  spriteBodyInitLocalScale = spriteBodyRef->LocalScale();
  spriteBodyInitLocalRot = spriteBodyRef->LocalRotation();
}

void TouchSprite::TouchStart(Toolkit::STTouch& touch) {
  touchRef = &touch;
  timeOnTouchStart = Time::Now();
}

bool TouchSprite::IsHitBy(const Toolkit::STTouch& touch) const {
  RaycastHit3D hit;
  return spriteColliderRef->Raycast(touch.ToRay(), 100, hit);
}

// --- Singers

void CaveHole::Fields(FieldVisitor& f) {
  f("visibleTargetPosition", visibleTargetPosition), f("hiddenTargetPosition", hiddenTargetPosition);
  f("startVariationIndex", startVariationIndex);
}

void TouchSpriteCave::Initialize(BasementSpriteManager& manager) {
  // The base class goes first, as Renew already needs the manager and the resting place that it
  // records.
  TouchSprite::Initialize(manager);
  Renew();
}

// Readies the singer for its next time out, at the start and after each disappearance: curves and
// times are drawn again, and it hides until Appear. The body index grows here too, so a start
// index of 0 is already 1 when it first sings.
void TouchSpriteCave::Renew() {
  const Vector2 appears = spriteManager->caveSingersAppearTime,
                disappears = spriteManager->caveSingersDisappearTime;
  appearCurve_ = spriteManager->caveSingerAppearAnimationCurves.Next();
  appearRotationCurve_ = spriteManager->caveSingerAppearRotationAnimationCurves.Next();
  appearScaleCurve_ = spriteManager->caveSingerAppearScaleAnimationCurves.Next();
  disappearCurve_ = spriteManager->caveSingerDisappearAnimationCurves.Next();
  appearTotalTime_ = Random::Range(appears.x, appears.y);
  disappearTotalTime_ = Random::Range(disappears.x, disappears.y);
  ++currentBodyVariationIndex;
  spriteState_ = CaveSpriteState::None;
  time_ = 0;
  Show(0, 0);
}

// `out`: how far it has grown and turned; `position`: from its hole to where it sings.
void TouchSpriteCave::Show(float out, float position) const {
  spriteBodyRef->SetLocalPosition(Lerp(hiddenPosition, spriteBodyInitLocalPos, position));
  spriteBodyRef->SetLocalRotation(Quaternion::AngleAxis(360 * appearRotationCurve_(out), {0, 0, 1}) *
                                  spriteBodyInitLocalRot);
  spriteBodyRef->SetLocalScale(spriteBodyInitLocalScale * std::max(0.001f, appearScaleCurve_(out)));
}

void TouchSpriteCave::Appear() {
  // Asked in every frame in which it should be out, so the states other than None ignore it. time_
  // isn't set here because Renew left it at 0.
  if (spriteState_ == CaveSpriteState::None) spriteState_ = CaveSpriteState::Appearing;
}

void TouchSpriteCave::Disappear() {
  // A singer still coming out of its hole isn't turned round; it arrives first, and goes if it is
  // still asked to.
  if (spriteState_ != CaveSpriteState::Idling) return;
  spriteState_ = CaveSpriteState::Disappearing;
  time_ = 0;
}

void TouchSpriteCave::TouchEnd() {
  TouchSprite::TouchEnd();
  // A touch of less than 0.2 s sends it home; a longer one leaves it out.
  if (Time::Now() - timeOnTouchStart < 0.2f) Disappear();
}

void TouchSpriteCave::FrameUpdate(float seconds) {
  if (spriteState_ == CaveSpriteState::Appearing) {
    // Limited so that the test for exactly 1 below holds. With a total of 0.5 s, a frame of 0.05 s
    // adds a tenth.
    time_ = std::min(1.0f, time_ + seconds / appearTotalTime_);
    Show(time_, Clamp01(appearCurve_(time_)));
    if (time_ == 1) spriteState_ = CaveSpriteState::Idling;
  } else if (spriteState_ == CaveSpriteState::Disappearing) {
    time_ = std::min(1.0f, time_ + seconds / disappearTotalTime_);
    // Size and turn run backwards along the curves it appeared with, while the position has a
    // curve of its own: at a time_ of 0.25, out is 0.75.
    Show(1 - time_, 1 - Clamp01(disappearCurve_(time_)));
    if (time_ == 1) Renew();
  }
  if (touchRef) Sing();
}

void TouchSpriteCave::Sing() {
  static constexpr int kNotes[] = {0, 7, 4, 12, 2, 9};
  // Called in each frame of the touch, with the last voice handed back in. A body index of 8 gives
  // 8 % 6 = 2 and so note 4; as the index grows with each return, the same hole sings another note
  // next time.
  voice_ = AudioManager::PlayLoop(Sound(&BasementAudioHub::caveSpriteVoice), voice_, &*touchRef, 1,
                                  NoteSequence::GetPitchFromNote(kNotes[currentBodyVariationIndex % 6]));
}

// --- Ghosts

void TouchSpriteGhost::Initialize(BasementSpriteManager& manager) {
  TouchSprite::Initialize(manager);
  flyCurve_ = manager.ghostFlyAnimationCurves.Next();
  // Init spaces the starts by 0.37, and only the fraction counts: the fourth ghost has 1.11 and
  // starts at 0.11, so neighbours bob out of step.
  flyT_ = std::fmod(flyStartTime, 1.0f);
}

void TouchSpriteGhost::FrameUpdate(float seconds) {
  flyT_ = std::fmod(flyT_ + seconds, 1.0f);
  Owner().SetPosition(spriteManager->ghostSpawnSpline->GetPoint(splineOffsetTime) +
                      Vector3(0, flyCurve_(flyT_), 0));
}

// --- Dancers

void TouchSpriteForegroundSquare::FrameUpdate(float seconds) {
  const SpriteMusicController& music = spriteManager->spriteMusicController;
  const float pitch = music.GetCurrentPitch();
  // One wave takes a second at pitch 1 and half a second at pitch 2. The dancer's place on the
  // spline is added below, so the wave runs along the row.
  sineMoveTime_ = std::fmod(sineMoveTime_ + pitch * seconds, 1.0f);
  MoveOn(smoothSineMove_, music.DancersMove(std::fmod(sineMoveTime_ + splineOffsetTime, 1.0f)), 10, seconds);
  Owner().SetPosition(spriteManager->foregroundSquaresSpawnSpline->GetPoint(splineOffsetTime) +
                      Vector3(0, pitch * smoothSineMove_, zOffset));
}

// --- The music that they hear

void SpriteMusicController::Kind::Fields(FieldVisitor& f) {
  f("material", material), f("instrument", instrument), f("headbobCurve", headbobCurve);
  f("inflateCurve", inflateCurve), f("nodingCurve", nodingCurve), f("fades", fades);
}

void SpriteMusicController::Kind::Hear(float beat, float seconds) {
  const float pulled = Pulled();
  // Kinds that fade come in by easing, and go out evenly, in a second at most, once the pull is
  // 0.1 or less; the others stay at 1.
  if (!fades)
    alpha_ = 1;
  else if (instrument->boneController->amountRepositioned > 0.1f)
    MoveOn(alpha_, 1.0f, 1, seconds);
  else
    alpha_ = std::max(0.0f, alpha_ - seconds);
  material->SetFloat("_BeatProgression", beat);
  material->SetFloat("_Alpha", alpha_);
  material->SetFloat("_Headbob", headbobCurve(pulled));
  material->SetFloat("_Inflate", inflateCurve(pulled));
  material->SetFloat("_Noding", nodingCurve(pulled));
}

void SpriteMusicController::Fields(FieldVisitor& f) {
  f("caveElves", caveElves), f("ghosts", ghosts), f("foregroundDancers", foregroundDancers);
  f("foregroundDancers02", foregroundDancers02), f("beatCorrectionMultiplier", beatCorrectionMultiplier);
  f("foregroundDancerSplineTimeCurve", foregroundDancerSplineTimeCurve);
  f("ghostSplineTimeCurve", ghostSplineTimeCurve);
  f("foregroundDancerSineMoveCurve", foregroundDancerSineMoveCurve);
  f("foregroundDancerSplineTime", foregroundDancerSplineTime), f("ghostSplineTime", ghostSplineTime);
}

void SpriteMusicController::Setup() {
  Basement::Instance()->songSequencer->BeatTrack()->OnBeat.Add(this, &SpriteMusicController::OnBeat);
}

void SpriteMusicController::OnBeat() {
  // The count is read before it grows, and only an odd one starts the progress over, which is
  // every second beat.
  if (currentBeat_++ % 2 == 1) beatProgression_ = 0;
}

void SpriteMusicController::Tick() {
  const float seconds = Time::DeltaTime();
  const Ref<Basement> basement = Basement::Instance();
  currentPitch_ = basement->songSequencer->GetMasterPitch();
  // At 120 beats a minute, pitch 1 and a multiplier of 1, this grows by 1 a second, which is just
  // the two beats between restarts. If the restart comes late it waits at 1.
  beatProgression_ = Clamp01(beatProgression_ + currentPitch_ * beatCorrectionMultiplier * seconds *
                                                    basement->songSequencer->GetBeatsPerMinute() / 120);
  for (Kind* kind : {&caveElves, &ghosts, &foregroundDancers, &foregroundDancers02})
    kind->Hear(beatProgression_, seconds);
  if (!basement->basementMonster->monsterInteraction.instrumentsAreActive) return;
  spriteManager->AppearCaveSingers(caveElves.instrument->boneController->hasTouch);
  CheckGhostRainbow();
  const float ears = (foregroundDancers.Pulled() + foregroundDancers02.Pulled()) / 2;
  MoveOn(smoothForegroundDancerSplineSpeed_, foregroundDancerSplineTimeCurve(ears), 8, seconds);
  foregroundDancerSplineTime->offsetSpeed = smoothForegroundDancerSplineSpeed_;
  ghostSplineTime->offsetSpeed = ghostSplineTimeCurve(ghosts.Pulled());
}

// For both eyes pulled at the same time, and both ears.
void SpriteMusicController::CheckGhostRainbow() {
  // Each pair is remembered once it has been pulled together, so the eyes and the ears may have
  // their turn at different times.
  hasDraggedBothEyes_ |= caveElves.Pulled() > 0.1f && ghosts.Pulled() > 0.1f;
  hasDraggedBothEars_ |= foregroundDancers.Pulled() > 0.1f && foregroundDancers02.Pulled() > 0.1f;
  if (hasDraggedBothEyes_ && hasDraggedBothEars_)
    Achievements::SetAchievementCompleted(Achievements::AchievementsList::ghostRainbow);
}

// --- Fingers

void SpriteTouchController::AddActiveTouch(Toolkit::STTouch& touch) {
  // The first sprite in the list that is hit takes the finger, and Used marks it as taken. Init
  // puts singers first, then ghosts, then dancers.
  for (const Ref<TouchSprite>& sprite : spriteManager->touchSprites) {
    if (!sprite->IsHitBy(touch)) continue;
    touch.Used = true;
    sprite->TouchStart(touch);
    activeTouches_.push_back(&touch);
    return;
  }
}

void SpriteTouchController::Tick() {
  // A touch is dropped when it ends or when Used has been cleared elsewhere. A sprite touched by a
  // second finger remembers only that one, so the end of the first doesn't end it.
  std::erase_if(activeTouches_, [this](const Ref<Toolkit::STTouch>& touch) {
    if (!touch->Ended() && touch->Used) return false;
    for (const Ref<TouchSprite>& sprite : spriteManager->touchSprites)
      if (sprite->touchRef == touch) sprite->TouchEnd();
    return true;
  });
}

// --- All of them

void BasementSpriteManager::Fields(FieldVisitor& f) {
  f("spriteMusicController", spriteMusicController), f("caveHoleSingerTemplate", caveHoleSingerTemplate);
  f("ghostTemplate", ghostTemplate), f("foregroundSquareTemplate", foregroundSquareTemplate);
  f("foregroundSquareTemplate02", foregroundSquareTemplate02), f("caveHoles", caveHoles);
  f("ghostSpawnSpline", ghostSpawnSpline);
  f("foregroundSquaresSpawnSpline", foregroundSquaresSpawnSpline), f("ghostCount", ghostCount);
  f("foregroundSquareCount", foregroundSquareCount), f("ghostSplineTimeOffset", ghostSplineTimeOffset);
  f("ghostFlyAnimationCurves", ghostFlyAnimationCurves.curves);
  f("caveSingerAppearAnimationCurves", caveSingerAppearAnimationCurves.curves);
  f("caveSingerDisappearAnimationCurves", caveSingerDisappearAnimationCurves.curves);
  f("caveSingerAppearScaleAnimationCurves", caveSingerAppearScaleAnimationCurves.curves);
  f("caveSingerAppearRotationAnimationCurves", caveSingerAppearRotationAnimationCurves.curves);
  f("caveSingersAppearTime", caveSingersAppearTime), f("caveSingersDisappearTime", caveSingersDisappearTime);
}

template <class T>
Ref<T> BasementSpriteManager::Add(const Object& model, SceneObject& parent) {
  const Ref<T> sprite = Instantiate(model, &parent)->Get<T>();
  touchSprites.push_back(sprite);
  return sprite;
}

void BasementSpriteManager::Init() {
  InitSubComponent(spriteTouchController);
  InitSubComponent(spriteMusicController);
  for (const Ref<CaveHole>& hole : caveHoles) {
    const Ref<TouchSpriteCave> singer = Add<TouchSpriteCave>(caveHoleSingerTemplate, hole->Owner());
    singer->Owner().SetLocalPosition(hole->visibleTargetPosition);
    singer->hiddenPosition = hole->hiddenTargetPosition;
    singer->currentBodyVariationIndex = hole->startVariationIndex;
    singers_.push_back(singer);
  }
  for (int i = 0; i < ghostCount; ++i) {
    const Ref<TouchSpriteGhost> ghost = Add<TouchSpriteGhost>(ghostTemplate, Owner());
    ghost->flyStartTime = 0.37f * static_cast<float>(i);
    ghost->splineOffsetTime = ghostSplineTimeOffset * static_cast<float>(i);
  }
  for (int i = 0; i < foregroundSquareCount; ++i) {
    const bool odd = i % 2 == 1;
    const Ref<TouchSpriteForegroundSquare> dancer = Add<TouchSpriteForegroundSquare>(
        odd ? foregroundSquareTemplate02 : foregroundSquareTemplate, Owner());
    // The places are spread evenly over the whole path: with 8 dancers the third gets 2 / 8 =
    // 0.25. Odd ones come from the other template and stand 0.1 further along z.
    dancer->splineOffsetTime = static_cast<float>(i) / static_cast<float>(foregroundSquareCount);
    dancer->zOffset = odd ? 0.1f : 0;
  }
}

void BasementSpriteManager::Setup() {
  // Init has to come first: it makes the sprites and gives them the start index and fly time that
  // their Initialize reads.
  for (const Ref<TouchSprite>& sprite : touchSprites) sprite->Initialize(*this);
}

void BasementSpriteManager::AppearCaveSingers(bool appear) {
  for (const Ref<TouchSpriteCave>& singer : singers_) appear ? singer->Appear() : singer->Disappear();
}

void BasementSpriteManager::Tick() {
  for (const Ref<TouchSprite>& sprite : touchSprites) sprite->FrameUpdate(Time::DeltaTime());
}

}  // namespace Creakhall

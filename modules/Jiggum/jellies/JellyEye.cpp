/*
 * Runs eyes on jellies as a small state machine and keeps the set of them that opens on visible
 * ground. SetState starts a clip or a timer and names the state to follow; UpdateAnimations, run
 * by Tick, enters that state once the clip has ended and the timer has run out. Movement reported
 * through LookAt interrupts this and makes the eye fresh again, which shifts the odds of what it
 * does after Idle. RandomEyes takes eyes from a pool, holds those on the ground by cell, and hands
 * one over when its jelly is lifted.
 */
#include "modules/Jiggum/jellies/JellyEye.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Jiggum/game/Jellies.h"
#include "modules/Jiggum/render/JelliesRenderer.h"

using namespace engine;

namespace Jiggum {

static constexpr float kSleepyAfter = 5, kPupilWay = 0.1f, kNewEyeEvery = 3;
static constexpr size_t maxJellyEyes = 4;

void JellyEye::Fields(FieldVisitor& f) {
  f("m_EyeRoot", m_EyeRoot), f("m_Pupil", m_Pupil), f("m_Animation", m_Animation);
  f("m_EyeLidUpper", m_EyeLidUpper), f("m_EyeLidLower", m_EyeLidLower);
}

// Stops first, so that a clip that is still running gives way to the new one.
void JellyEye::Play(const char* clip) {
  m_Animation->Stop();
  m_Animation->Play(clip);
}

// --- Moods

void JellyEye::SetState(State state) {
  currentState_ = state;
  // Idle is the way back from every state that names no other below. ChooseNext relies on it too,
  // when its draw picks nothing.
  nextState_ = State::Idle;
  switch (state) {
    case State::FollowingFinger:
      transitionTimer_ = Random::Range(2.0f, 6.0f);
      return;
    case State::Idle:
      transitionTimer_ = Random::Range(3.0f, 10.0f);
      ResetBlinkTimer();
      return ChooseNext();
    case State::Nervous:
      return Play("anim_eyeLookAround");
    case State::SuspiciousStart:
      nextState_ = State::Suspicious;
      return Play("anim_eyeSuspiciousStart");
    case State::Suspicious:
      transitionTimer_ = Random::Range(1.0f, 3.0f);
      nextState_ = State::SuspiciousEnd;
      return;
    case State::SuspiciousEnd:
      return Play("anim_eyeSuspiciousEnd");
    case State::SleepyStart:
      nextState_ = State::Sleepy;
      return Play("anim_eyeSleepyStart");
    case State::Sleepy:
      transitionTimer_ = Random::Range(1.0f, 5.0f);
      nextState_ = State::SleepyEnd;
      return;
    case State::SleepyEnd:
      return Play("anim_eyeSleepyEnd");
    case State::FallingAsleep:
      nextState_ = State::Asleep;
      return Play("anim_eyeDisappear");
    case State::Asleep:
      transitionTimer_ = Random::Range(20.0f, 40.0f);
      // Nine times in ten it sleeps for another 20 to 40 seconds. UpdateEyes gives back a ground
      // eye it finds asleep, so waking from here matters to eyes that a group wears.
      nextState_ = Random::Value() < 0.1f ? State::WakingUp : State::Asleep;
      return;
    case State::WakingUp:
      transitionTimer_ = 0.5f;
      return Play("anim_eyeAppear");
    case State::FollowCharacter:
      transitionTimer_ = Random::Range(4.0f, 10.0f);
      return;
  }
}

// Rises from 0 at the last movement to 1 after kSleepyAfter seconds, and stays there: 2.5 seconds
// give 0.5.
float JellyEye::SleepyProgress() const {
  return Clamp01(static_cast<float>(Time::Now() - lastInteractionTime_) / kSleepyAfter);
}

// The longer nobody touched it, the sleepier.
void JellyEye::ChooseNext() {
  // Each column adds up to 1, so any blend of the two does as well; keep it so when changing a
  // weight.
  static constexpr struct {
    State state;
    float stoked, sleepy;
  } choices[] = {{State::Idle, 0.1f, 0.1f},          {State::FollowingFinger, 0.25f, 0.1f},
                 {State::Nervous, 0.3f, 0.05f},      {State::SuspiciousStart, 0.1f, 0.05f},
                 {State::FallingAsleep, 0.2f, 0.5f}, {State::SleepyStart, 0.05f, 0.2f}};
  float draw = Random::Value();
  for (const auto& choice : choices) {
    // Takes the weights off the draw until it falls below zero. A draw of 0.5 on a fresh eye goes
    // 0.4, 0.15, -0.15 and gives Nervous; on a fully sleepy one it goes 0.4, 0.3, 0.25, 0.2, -0.3
    // and gives FallingAsleep.
    draw -= LerpUnclamped(choice.stoked, choice.sleepy, SleepyProgress());
    if (draw >= 0) continue;
    nextState_ = choice.state;
    return;
  }
}

void JellyEye::ResetBlinkTimer() {
  const float sleepy = SleepyProgress();
  // A fresh eye blinks after 0.8 to 2.5 seconds, a fully sleepy one after 1.8 to 4.5.
  blinkTimer_ = Random::Range(0.8f + sleepy, 2.5f + 2 * sleepy);
}

void JellyEye::FollowCharacter(int id) {
  followCharacterId_ = id;
  // Only the following state is set, so a running clip or timer finishes first. SetState
  // overwrites nextState_, so this has to be called after it, as it is for an eye that has just
  // been added.
  nextState_ = State::FollowCharacter;
}

// --- Where it is and looks

void JellyEye::Place(const Vector3& parent, Vector2 deform) {
  // The offset is stretched along with the jelly, so the eye stays on the same spot of it.
  Owner().SetPosition(parent + Vector3(LocalPosition * deform));
}

void JellyEye::LookAt(Vector2 point) {
  fingerPosition_ = point;
  // Counts as movement when the point is more than about 0.03 units away. It adds to earlier
  // calls, so one far point is enough until Tick clears the flag.
  moving_ |= (point - Owner().Position().XY()).SqrLength() > 0.001f;
}

void JellyEye::LerpDefaultValues() {
  // Covers a share of what remains, about a sixth per frame at 60 frames a second. The clamp keeps
  // a long frame from overshooting.
  const float share = Clamp01(Time::DeltaTime() * 10);
  m_EyeRoot->SetLocalPosition(Lerp(m_EyeRoot->LocalPosition(), Vector3(), share));
  m_EyeRoot->SetLocalScale(Lerp(m_EyeRoot->LocalScale(), Vector3(1, 1, 1), share));
  m_EyeLidUpper->SetLocalRotation(
      Slerp(m_EyeLidUpper->LocalRotation(), Quaternion::Euler({90, 0, 0}), share));
  m_EyeLidLower->SetLocalRotation(
      Slerp(m_EyeLidLower->LocalRotation(), Quaternion::Euler({90, 0, 0}), share));
}

void JellyEye::SetLidColor(const Color& color) {
  m_EyeLidUpper->Get<MeshRenderer>()->OwnMaterial().SetMainColor(color);
  m_EyeLidLower->Get<MeshRenderer>()->OwnMaterial().SetMainColor(color);
}

void JellyEye::TurnPupil(Vector2 look) {
  // A look of length 1 moves the pupil kPupilWay off centre, and an empty one brings it back. Its
  // depth is kept.
  const Vector3 to(look * kPupilWay, m_Pupil->LocalPosition().z);
  m_Pupil->SetLocalPosition(Lerp(m_Pupil->LocalPosition(), to, Clamp01(Time::DeltaTime() * 5)));
}

void JellyEye::FollowFingerPosition() {
  LerpDefaultValues();
  TurnPupil((fingerPosition_ - Owner().Position().XY()).Normalized());
}

void JellyEye::UpdateAnimations() {
  transitionTimer_ -= Time::DeltaTime();
  if (moving_) {
    lastInteractionTime_ = Time::Now();
    nextState_ = State::Idle;
    // With Idle next and no time left, the eye turns Idle as soon as it is still and its clip is
    // over, whatever it did before.
    transitionTimer_ = blinkTimer_ = 0;
    return FollowFingerPosition();
  }
  // Both conditions are needed: some states last as long as their clip, others as long as their
  // timer, and WakingUp waits for both.
  if (!m_Animation->IsPlaying() && transitionTimer_ <= 0) SetState(nextState_);
  if (currentState_ == State::FollowingFinger) {
    const TiTouch* touch = TouchInputSystem::system ? TouchInputSystem::system->AnyTouch() : nullptr;
    if (!touch) {
      // Ends the state early; the next update then goes on to nextState_.
      transitionTimer_ = 0;
      return;
    }
    // The layer tells which camera shows the eye, and the touch has to be turned into that
    // camera's coordinates to be compared with the eye's position.
    const bool isInGui = Owner().Layer() == GUICamera::kLayer;
    fingerPosition_ =
        isInGui ? GUICamera::PointOf(*touch) : GameCamera::Instance()->ScreenToWorld(touch->Position);
    return FollowFingerPosition();
  }
  if (currentState_ == State::FollowCharacter) {
    const JCharacterController* character =
        Jellies::CurrentWorld()->characters.GetCharacterController(Clamp(followCharacterId_, 0, 2));
    if (!character || !character->IsVisible()) {
      transitionTimer_ = 0;
      return;
    }
    fingerPosition_ = character->Position() + Vector2(0, 1);
    return FollowFingerPosition();
  }
  if (currentState_ != State::Idle) return;
  if (!m_Animation->IsPlaying()) LerpDefaultValues();
  if ((blinkTimer_ -= Time::DeltaTime()) <= 0) {
    Play("anim_eyeBlink");
    ResetBlinkTimer();
  }
  TurnPupil({});
}

// Undoes what a group set on the eye: layer, scale and offset. The offset matters most, since a
// single jelly's eye is never given one and relies on zero. Mood, cell and lid colour stay as they
// were until the eye is handed out again.
void JellyEye::PrepareForReuse() {
  Owner().SetActive(false);
  Owner().SetLayerBelow(0);
  Owner().SetLocalScale(1);
  LocalPosition = {};
}

void JellyEye::Tick() {
  if (!Owner().IsActive()) return;
  UpdateAnimations();
  // Cleared after use, so an eye counts as moving only while LookAt keeps being called with
  // distant points.
  moving_ = false;
}

// --- All that are on the ground

RandomEyes::RandomEyes(const Ref<SceneObject>& eyeTemplate)
    : eyePool_(8, 50, [eyeTemplate] {
        const Ref<JellyEye> eye = InstantiateMaster<JellyEye>(eyeTemplate);
        // Tick skips inactive eyes, so those waiting in the pool do nothing until NewEye activates
        // them.
        eye->Owner().SetActive(false);
        return eye;
      }) {}

// The eye isn't entered in eyes_, so whoever asked for it has to pass it to GiveBack in the end.
Ref<JellyEye> RandomEyes::NewEye(CompoundType jelly) {
  const Ref<JellyEye> eye = eyePool_.AcquireReusable();
  eye->Owner().SetActive(true);
  if (const JellyBlueprint* blueprint = JellyHub::Get().BlueprintForType(jelly[0]))
    eye->SetLidColor(blueprint->BaseColor);
  eye->SetState(JellyEye::State::WakingUp);
  return eye;
}

void RandomEyes::GiveBack(Ref<JellyEye>& eye) {
  // Without a Jellies instance there is no pool to return to, and the reference is merely dropped.
  // It is cleared either way, so the caller can't go on using an eye that may be handed out again.
  if (eye && Jellies::Instance()) Jellies::Eyes().eyePool_.ReleaseReusable(eye);
  eye = nullptr;
}

// Where ground is earth, and in the walls of rooms, lids have that colour instead of the jelly's own.
static void MatchLids(JellyEye& eye, const Jelly& jelly, Cell cell) {
  static constexpr Color kEarth{0.66f, 0.43f, 0.31f, 1}, kDeepEarth{0.26f, 0.17f, 0.12f, 1},
      kWall{0.2f, 0.15f, 0.31f, 1};
  const bool isCovered =
      (jelly.Connections & Up) || Jellies::Here().jellies.JellyAtPosition(cell + Cell{0, 1}).CompoundType ==
                                      CompoundType(JellyType::Water);
  const bool isEarth = jelly.CompoundType == CompoundType(JellyType::Grass) && cell.y < -1 && isCovered;
  // Darkens with depth: at y = -18 it is halfway between the two, and from -36 down it stays at
  // kDeepEarth.
  if (isEarth) eye.SetLidColor(Lerp(kEarth, kDeepEarth, Clamp01(static_cast<float>(-cell.y) / 36)));
  if (jelly.CompoundType == SectionManager::InsideBaseJellyCompoundType) eye.SetLidColor(kWall);
}

JellyEye& RandomEyes::AddEyeAtPosition(Cell cell) {
  // A cell has at most one eye, so asking again returns the one that is there.
  for (const Ref<JellyEye>& eye : eyes_)
    if (eye->cell == cell) return *eye;
  const Jelly jelly = Jellies::Here().jellies.JellyAtPosition(cell);
  eyes_.push_back(NewEye(jelly.CompoundType));
  // Has to follow NewEye, which has already given the lids the jelly's own colour.
  MatchLids(*eyes_.back(), jelly, cell);
  eyes_.back()->cell = cell;
  eyes_.back()->Place(Vector3(MiddleOf(cell), Depth::JellyEyeStart));
  return *eyes_.back();
}

void RandomEyes::RemoveEyeAtPosition(Cell cell) {
  Ref<JellyEye> eye = PickUpEyeAtPosition(cell);
  GiveBack(eye);
}

Ref<JellyEye> RandomEyes::PickUpEyeAtPosition(Cell cell) {
  const auto found =
      std::find_if(eyes_.begin(), eyes_.end(), [&](const Ref<JellyEye>& eye) { return eye->cell == cell; });
  if (found == eyes_.end()) return nullptr;
  // Copied before the erase, which would otherwise drop the reference held by the list.
  const Ref<JellyEye> eye = *found;
  eyes_.erase(found);
  return eye;
}

void RandomEyes::RemoveAllEyes() {
  for (Ref<JellyEye>& eye : eyes_) GiveBack(eye);
  eyes_.clear();
}

void RandomEyes::UpdateEyes() {
  const Rect view = GameCamera::Instance()->GetFrustum();
  if ((appearTimer_ -= Time::DeltaTime()) < 0) {
    appearTimer_ = kNewEyeEvery;
    // No eyes give a chance of 0.9, two give 0.45, and four or more give none.
    const float chance = (1 - 0.25f * static_cast<float>(eyes_.size())) * 0.9f;
    const Cell cell = CellOf({Random::Range(view.x, view.XMax()), Random::Range(view.y, view.YMax())});
    if (Random::Value() < chance && Jellies::CurrentWorld()->CurrentRealm().jellies.JellyAtPosition(cell))
      AddEyeAtPosition(cell);
    else if (chance > 0)
      appearTimer_ = 0.1f;
  }
  // Collected first, because removing an eye erases it from the list being walked.
  std::vector<Cell> gone;
  size_t awake = 0;
  for (const Ref<JellyEye>& eye : eyes_) {
    if (eye->CurrentState() == JellyEye::State::Asleep || !view.Contains(MiddleOf(eye->cell)))
      gone.push_back(eye->cell);
    else
      awake += !eye->IsDisappearing();
  }
  for (const Cell& cell : gone) RemoveEyeAtPosition(cell);
  if (awake <= maxJellyEyes) return;
  // New eyes are added at the back, so this finds the oldest that isn't already closing. One is
  // sent to sleep per call, until no more than maxJellyEyes are awake.
  const auto first = std::find_if(eyes_.begin(), eyes_.end(),
                                  [](const Ref<JellyEye>& eye) { return !eye->IsDisappearing(); });
  if (first != eyes_.end()) (*first)->Sleep();
}

}  // namespace Jiggum

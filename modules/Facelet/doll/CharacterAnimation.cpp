/*
 * Decides what the doll does from moment to moment: idling after a pause, reacting, greeting,
 * posing and being spun, played through animControl_. The methods that start something set flags
 * such as playingReaction_, isFrozen and isRotating; OnFrame reads them to hold back the idling,
 * clears those of finished animations and falls back to Still. OnStart has to come first, because
 * it fetches animControl_, which the others use without a check. Sets and clips are found by names
 * put together here, so these must match the catalogue.
 */
#include "modules/Facelet/doll/CharacterAnimation.h"

#include <cmath>
#include <numbers>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Facelet/doll/BodyPart.h"
#include "modules/Facelet/sounds/Sounds.h"
#include "toolkit/pictures/faces/FaceSprite.h"

using namespace engine;

namespace Facelet {

void CharacterAnimation::Fields(FieldVisitor& f) {
  f("happyClips", happyClips), f("surprisedClips", surprisedClips), f("pleasedClips", pleasedClips);
  f("isPreview", isPreview);
}

void CharacterAnimation::OnStart() {
  animControl_ = Get<AnimControl>();
  HideCharacter();
  CallAfter(0.01f, [this] { ShowCharacter(); });
}

// Switches off the renderers of the parts and nothing else, so a hidden doll still gets its
// frames.
void CharacterAnimation::Show(bool shown) {
  for (const Ref<BodyPart>& part : GetAllBelow<BodyPart>()) part->Get<Renderer>()->SetEnabled(shown);
}

// Gives null for a set without entries, so callers that can meet one have to check.
CharacterAnimation::Entry CharacterAnimation::Draw(const std::string& set) const {
  std::vector<Entry> entries = animControl_->Catalogue()->Set(set);
  return entries.empty() ? nullptr
                         : entries[static_cast<size_t>(Random::Range(0, static_cast<int>(entries.size())))];
}

// The upper end is left out: the pause is 3, 4 or 5 seconds.
void CharacterAnimation::ResetIdleTimer() {
  timeSinceLastIdle_ = 0;
  timeUntilNextIdle_ = Random::Range(3, 6);
}

// --- Every frame

void CharacterAnimation::OnFrame() {
  if (!animControl_->isPlaying2D()) playingReaction_ = false;
  // Comes before the frozen check, so that the doll still turns to the front during a farewell,
  // which freezes it.
  if (resetRotation_) FaceTheCamera();
  if (isFrozen || isZooming) return;
  const bool isPainted = Game::menuState == MenuState::Paint && Game::gameState != GameState::ZoomedInHead;
  if (isPainted && !isPreview) return;
  // The pause starts over even when the set had nothing to draw. Time counts only between idles,
  // not during one, nor during a reaction or a spin.
  if (timeSinceLastIdle_ > static_cast<float>(timeUntilNextIdle_) && !playingReaction_) {
    if (Entry idle = Draw(IdleSet())) animControl_->Play3D(idle);
    ResetIdleTimer();
    playingIdleAnim_ = true;
  } else if (!playingIdleAnim_ && !playingReaction_ && !isRotating) {
    timeSinceLastIdle_ += Time::DeltaTime();
  }
  if (animControl_->Rig().IsPlaying()) return;
  playingIdleAnim_ = playingReaction_ = false;
  if (!Game::IsZoomed() && !isPreview) animControl_->Play3D(Draw("Still"));
}

std::string CharacterAnimation::IdleSet() const {
  if (isTutorial) return "Tutorial";
  // The head is asked about before IsZoomed(), so it gets this set and not one named after its
  // pose.
  if (Game::gameState == GameState::ZoomedInHead) return "IdlePaintMenu";
  if (Game::IsZoomed()) return std::string("Idle") + PoseName(Game::gameState);
  return animControl_->Has("Mouth") ? "Idle" : "IdleNoMouth";
}

void CharacterAnimation::FaceTheCamera() {
  // About 286 degrees a second, so even half a turn takes no more than 0.63 seconds.
  constexpr float kSpeed = 5 * 180 / std::numbers::pi_v<float>;  // degrees a second
  float yaw = MoveTowardsAngle(Owner().LocalEulerAngles().y, 0, kSpeed * Time::DeltaTime());
  Owner().SetLocalEulerAngles({0, yaw, 0});
  // The remainder brings an angle just below 360 close to 0, so the turning also ends when it
  // arrives from that side.
  resetRotation_ = std::abs(std::remainder(yaw, 360.f)) > 0.001f;
}

// --- The box

std::string CharacterAnimation::PlayFromBag(std::vector<Entry>& bag, const std::string& set) {
  // Entries leave the bag as they are played, so none returns before the bag is empty; after a
  // refill the last one may come again at once. The set must have at least one entry.
  if (bag.empty()) bag = animControl_->Catalogue()->Set(set);
  auto chosen = bag.begin() + Random::Range(0, static_cast<int>(bag.size()));
  Entry entry = *chosen;
  bag.erase(chosen);
  isFrozen = true;
  // ResumeAnimation acts only on a held pose, so it won't lift this freeze.
  holdsPose_ = false;
  animControl_->Play3D(entry);
  return entry->anim3D;
}

std::string CharacterAnimation::PlayIntroAnimation() {
  resetRotation_ = false;
  Owner().SetLocalEulerAngles({});
  return PlayFromBag(randomBoxCharInAnimations_, "Greeting");
}
std::string CharacterAnimation::PlayOutroAnimation() {
  resetRotation_ = true;
  return PlayFromBag(randomBoxCharOutAnimations_, "Farewell");
}

// --- Reactions

void CharacterAnimation::PlayReaction(const std::string& bodyPart) {
  constexpr int kReacts = 85, kAllOfIt = 15;
  // Range gives 0 to 99 here, so 86 to 99, that is 14 in 100, bring no reaction.
  if (Random::Range(0, 100) > kReacts) {
    Log::Info("No reaction", this);
    timeSinceLastIdle_ = static_cast<float>(timeUntilNextIdle_) + 1;  // it idles at once
    return;
  }
  if (animControl_->Catalogue()->Set(bodyPart).empty()) return;
  playingReaction_ = true;
  // 0 to 15 choose the full reaction: 16 in 100 of those that get this far.
  std::string set = Random::Range(0, 100) <= kAllOfIt ? "Full" : bodyPart;
  // Some look at what was done to them.
  if (!animControl_->Has("Eye") && !animControl_->Catalogue()->Set(set + "NoEyes").empty()) set += "NoEyes";
  animControl_->Play3D(Draw(set), true);
  ResetIdleTimer();
}

// A face is shown and then played backwards to undo it. A touched mouth also makes the eyes close
// at 0.4 seconds and open at 0.65, before the mouth goes back at 0.8. Other kinds do nothing.
void CharacterAnimation::PlayFaceReaction(std::string_view kind) {
  static constexpr const char* faceReactionAnimations[] = {"Happy_1", "Surprised_1", "Pleased_1"};
  std::string shown = faceReactionAnimations[Random::Range(0, 3)], back = Pictures::ReverseOf(shown);
  if (kind == "Eye" || kind == "Eyebrow") {
    animControl_->AnimateEyes(shown);
    StartRoutine(animControl_->AnimateEyesWithDelay(back, 0.85f));
  } else if (kind == "Mouth") {
    StartRoutine(animControl_->AnimateEyesWithDelay("Blink_1", 0.4f));
    StartRoutine(animControl_->AnimateEyesWithDelay("BlinkReverse_1", 0.65f));
    animControl_->AnimateMouth(shown);
    StartRoutine(animControl_->AnimateMouthWithDelay(back, 0.8f));
    PlayVoice(shown);
  }
}

// Whatever is neither Happy_1 nor Surprised_1 gets a pleased voice, so these names must stay the
// same as in PlayFaceReaction.
void CharacterAnimation::PlayVoice(const std::string& mouthAnim) {
  PlayAny(mouthAnim == "Happy_1" ? happyClips : mouthAnim == "Surprised_1" ? surprisedClips : pleasedClips);
}

// --- Poses

void CharacterAnimation::PlayCharacterPose() {
  ResetIdleTimer();
  std::string part = PoseName(Game::gameState);
  // Legs are spread slowly by themselves.
  Entry pose = animControl_->Catalogue()->Find("Pose" + part + (part == "Legs" ? "Loop" : "Start"));
  if (pose)
    animControl_->Play3D(pose);
  else
    Log::Warning("No pose start animation found for " + part, this);
}

void CharacterAnimation::StopCharacterPose(GameState prevGameState) {
  ResetIdleTimer();
  // No pose is ended when coming from there, but the idle pause has started anew.
  if (prevGameState == GameState::EditCharacter) return;
  animControl_->Play3D(
      animControl_->Catalogue()->Find(std::string("Pose") + PoseName(prevGameState) + "Stop"));
}

void CharacterAnimation::FreezeAnimationInPose(const std::string& part) {
  // The empty name is checked first, so it leaves isFrozen as it was. If the doll is already
  // frozen, by a greeting for instance, holdsPose_ stays false and that freeze remains.
  if (part.empty() || std::exchange(isFrozen, true)) return;
  holdsPose_ = true;
  animControl_->Rig().CrossFade("Pose" + part + "Freeze", 0.3f);
}
void CharacterAnimation::ResumeAnimation() {
  if (!std::exchange(holdsPose_, false)) return;
  isFrozen = false;
  // With the rig stopped, OnFrame can go on to Still or an idle.
  animControl_->Rig().Stop();
}

// --- Spun

void CharacterAnimation::PlayStartRotation() {
  isRotating = true;
  // Otherwise OnFrame would turn the doll back to the front while it is being spun.
  resetRotation_ = false;
  // Gives 1, 2 or 3: with 2, Rotate2Start leads into Rotate2Loop and the face looks proud.
  int index = Random::Range(1, 4);
  std::string clip = "Rotate" + std::to_string(index);
  animControl_->Rig().CrossFade(clip + "Start", 0.1f);
  animControl_->Rig().CrossFadeQueued(clip + "Loop", 0.1f);
  const char* look = index == 1 ? "Disappointed_1" : index == 2 ? "Proud_1" : "Pleased_1";
  animControl_->AnimateEyes(look);
  animControl_->AnimateMouth(look);
}
void CharacterAnimation::PlayRotationReaction() {
  // Idle time may count again, but not before the reaction is over.
  isRotating = false;
  playingReaction_ = true;
  animControl_->Play3D(Draw("Spun"));
}

}  // namespace Facelet

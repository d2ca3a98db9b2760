#include "modules/Facelet/doll/CharacterAnimation.h"

#include <cmath>
#include <numbers>

#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/render/Renderer.h"
#include "modules/Facelet/doll/BodyPart.h"
#include "modules/Facelet/game/Sounds.h"
#include "toolkit/pictures/faces/FaceSprite.h"

using namespace engine;

namespace Facelet {

void CharacterAnimation::Fields(FieldVisitor& f) {
  f("happyClips", happyClips), f("surprisedClips", surprisedClips), f("pleasedClips", pleasedClips);
  f("isPreview", isPreview);
}

void CharacterAnimation::OnStart() {
  animControl = Get<AnimControl>();
  HideCharacter();
  CallAfter(0.01f, [this] { ShowCharacter(); });
}

void CharacterAnimation::Show(bool shown) {
  for (const Ref<BodyPart>& part : GetAllBelow<BodyPart>()) part->Get<Renderer>()->SetEnabled(shown);
}

CharacterAnimation::Entry CharacterAnimation::Draw(const std::string& set) const {
  std::vector<Entry> entries = animControl->Catalogue()->Set(set);
  return entries.empty() ? nullptr
                         : entries[static_cast<size_t>(Random::Range(0, static_cast<int>(entries.size())))];
}

void CharacterAnimation::ResetIdleTimer() {
  timeSinceLastIdle = 0;
  timeUntilNextIdle = Random::Range(3, 6);
}

// --- Every frame

void CharacterAnimation::OnFrame() {
  if (!animControl->isPlaying2D()) playingReaction = false;
  if (resetRotation) FaceTheCamera();
  if (isFrozen || isZooming) return;
  const bool isPainted = Game::menuState == MenuState::Paint && Game::gameState != GameState::ZoomedInHead;
  if (isPainted && !isPreview) return;
  if (timeSinceLastIdle > static_cast<float>(timeUntilNextIdle) && !playingReaction) {
    if (Entry idle = Draw(IdleSet())) animControl->Play3D(idle);
    ResetIdleTimer();
    playingIdleAnim = true;
  } else if (!playingIdleAnim && !playingReaction && !isRotating) {
    timeSinceLastIdle += Time::DeltaTime();
  }
  if (animControl->Rig().IsPlaying()) return;
  playingIdleAnim = playingReaction = false;
  if (!Game::IsZoomed() && !isPreview) animControl->Play3D(Draw("Still"));
}

std::string CharacterAnimation::IdleSet() const {
  if (isTutorial) return "Tutorial";
  if (Game::gameState == GameState::ZoomedInHead) return "IdlePaintMenu";
  if (Game::IsZoomed()) return std::string("Idle") + PoseName(Game::gameState);
  return animControl->Has("Mouth") ? "Idle" : "IdleNoMouth";
}

void CharacterAnimation::FaceTheCamera() {
  constexpr float kSpeed = 5 * 180 / std::numbers::pi_v<float>;  // degrees a second
  float yaw = MoveTowardsAngle(Owner().LocalEulerAngles().y, 0, kSpeed * Time::DeltaTime());
  Owner().SetLocalEulerAngles({0, yaw, 0});
  resetRotation = std::abs(std::remainder(yaw, 360.f)) > 0.001f;
}

// --- The box

std::string CharacterAnimation::PlayFromBag(std::vector<Entry>& bag, const std::string& set) {
  if (bag.empty()) bag = animControl->Catalogue()->Set(set);
  auto chosen = bag.begin() + Random::Range(0, static_cast<int>(bag.size()));
  Entry entry = *chosen;
  bag.erase(chosen);
  isFrozen = true;
  animControl->Play3D(entry);
  return entry->anim3D;
}

std::string CharacterAnimation::PlayIntroAnimation() {
  resetRotation = false;
  Owner().SetLocalEulerAngles({});
  return PlayFromBag(randomBoxCharInAnimations, "Greeting");
}
std::string CharacterAnimation::PlayOutroAnimation() {
  resetRotation = true;
  return PlayFromBag(randomBoxCharOutAnimations, "Farewell");
}

// --- Reactions

void CharacterAnimation::PlayReaction(const std::string& bodyPart) {
  constexpr int kReacts = 85, kAllOfIt = 15;
  if (Random::Range(0, 100) > kReacts) {
    Log::Info("No reaction", this);
    timeSinceLastIdle = static_cast<float>(timeUntilNextIdle) + 1;  // it idles at once
    return;
  }
  if (animControl->Catalogue()->Set(bodyPart).empty()) return;
  playingReaction = true;
  std::string set = Random::Range(0, 100) <= kAllOfIt ? "Full" : bodyPart;
  // Some look at what was done to them.
  if (!animControl->Has("Eye") && !animControl->Catalogue()->Set(set + "NoEyes").empty()) set += "NoEyes";
  animControl->Play3D(Draw(set), true);
  ResetIdleTimer();
}

void CharacterAnimation::PlayFaceReaction(std::string_view kind) {
  static constexpr const char* faceReactionAnimations[] = {"Happy_1", "Surprised_1", "Pleased_1"};
  std::string shown = faceReactionAnimations[Random::Range(0, 3)], back = Pictures::ReverseOf(shown);
  if (kind == "Eye" || kind == "Eyebrow") {
    animControl->AnimateEyes(shown);
    StartRoutine(animControl->AnimateEyesWithDelay(back, 0.85f));
  } else if (kind == "Mouth") {
    StartRoutine(animControl->AnimateEyesWithDelay("Blink_1", 0.4f));
    StartRoutine(animControl->AnimateEyesWithDelay("BlinkReverse_1", 0.65f));
    animControl->AnimateMouth(shown);
    StartRoutine(animControl->AnimateMouthWithDelay(back, 0.8f));
    PlayVoice(shown);
  }
}

void CharacterAnimation::PlayVoice(const std::string& mouthAnim) {
  PlayAny(mouthAnim == "Happy_1" ? happyClips : mouthAnim == "Surprised_1" ? surprisedClips : pleasedClips);
}

// --- Poses

void CharacterAnimation::PlayCharacterPose() {
  ResetIdleTimer();
  std::string part = PoseName(Game::gameState);
  // Legs are spread slowly by themselves.
  Entry pose = animControl->Catalogue()->Find("Pose" + part + (part == "Legs" ? "Loop" : "Start"));
  if (pose)
    animControl->Play3D(pose);
  else
    Log::Warning("No pose start animation found for " + part, this);
}

void CharacterAnimation::StopCharacterPose(GameState prevGameState) {
  ResetIdleTimer();
  if (prevGameState == GameState::EditCharacter) return;
  animControl->Play3D(animControl->Catalogue()->Find(std::string("Pose") + PoseName(prevGameState) + "Stop"));
}

void CharacterAnimation::FreezeAnimationInPose(const std::string& part) {
  if (std::exchange(isFrozen, true)) return;
  animControl->Rig().CrossFade("Pose" + part + "Freeze", 0.3f);
}
void CharacterAnimation::ResumeAnimation() {
  if (std::exchange(isFrozen, false)) animControl->Rig().Stop();
}

// --- Spun

void CharacterAnimation::PlayStartRotation() {
  isRotating = true;
  resetRotation = false;
  int index = Random::Range(1, 4);
  std::string clip = "Rotate" + std::to_string(index);
  animControl->Rig().CrossFade(clip + "Start", 0.1f);
  animControl->Rig().CrossFadeQueued(clip + "Loop", 0.1f);
  const char* look = index == 1 ? "Disappointed_1" : index == 2 ? "Proud_1" : "Pleased_1";
  animControl->AnimateEyes(look);
  animControl->AnimateMouth(look);
}
void CharacterAnimation::PlayRotationReaction() {
  isRotating = false;
  playingReaction = true;
  animControl->Play3D(Draw("Spun"));
}

}  // namespace Facelet

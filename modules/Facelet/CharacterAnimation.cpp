/*
 * Plays the doll's acts and moves its eyes, face and body between them. An act starts in Play,
 * which sets current_ and puts time_ back to 0; OnFrame then steps the face along with the clip,
 * and once the clip has ended it drops current_ and fades to the resting clip. Only then does the
 * wait for an idle act run down. pose_ decides both the clip it rests in and the set it picks its
 * own acts from. current_ and used_ point into the catalogue's acts, so that list must not change
 * while they are in use.
 */
#include "modules/Facelet/CharacterAnimation.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/device/Screen.h"
#include "engine/render/Camera.h"
#include "framework/mirelaudio/AudioManager.h"

using namespace engine;

namespace Facelet {

void CharacterAnimation::Fields(FieldVisitor& f) {
  f("catalogue", catalogue), f("voices", voices), f("idlesByItself", idlesByItself),
      f("spinSound", spinSound), f("head", head), f("lids", lids);
}
void CharacterAnimation::OnStart() {
  clips_ = Get<Animation>();
  // Acts are played by the name of their clip, so the clips must be added before the first Play.
  for (const Ref<AnimationClip>& clip : catalogue->Clips()) clips_->AddClip(clip);
}

static void Sound(const Ref<AudioClip>& clip) {
  if (Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance()) audio->Play(clip);
}

bool CharacterAnimation::Has(std::string_view kind) const {
  std::vector<Ref<FacePart>> face = Face();
  return std::any_of(face.begin(), face.end(), [kind](const Ref<FacePart>& part) { return part->Is(kind); });
}

float CharacterAnimation::Play(const Animation3D& entry) {
  current_ = &entry;
  time_ = 0;
  untilIdle_ = Random::Range(3.f, 5.f);
  // Without this, an act chosen again while it still runs would go on from its middle, while
  // time_, which times the face, starts at 0.
  clips_->Rewind(entry.clip);
  // The 0 tells PlayReaction, FeelPoke and RunSpin that nothing plays.
  if (!clips_->CrossFade(entry.clip, 0.25f)) return 0;
  if (entry.sound && (!entry.isVoice || Has("Mouth")))
    CallAfter(
        std::max(0.01f, entry.soundDelay), [sound = entry.sound] { Sound(sound); }, "sound");
  return clips_->State(entry.clip)->Length();
}

float CharacterAnimation::PlayFrom(const std::string& set) {
  std::vector<const Animation3D*> all = catalogue->ActsOf(set, Has("Eye"), Has("Mouth")), fresh;
  for (const Animation3D* act : all)
    if (std::find(used_.begin(), used_.end(), act) == used_.end()) fresh.push_back(act);
  if (all.empty()) return 0;
  // Once all that suit the face have been played, only these are forgotten; other acts stay
  // marked. Of three acts each comes once, in random order, and the fourth call may bring any of
  // them, even the last one again.
  if (fresh.empty()) {
    std::erase_if(used_, [&all](const Animation3D* one) {
      return std::find(all.begin(), all.end(), one) != all.end();
    });
    fresh = all;
  }
  const Animation3D* chosen = fresh[static_cast<size_t>(Random::Range(0, static_cast<int>(fresh.size())))];
  used_.push_back(chosen);
  return Play(*chosen);
}

std::vector<std::string> CharacterAnimation::ClipsOf(const std::string& set) const {
  std::vector<std::string> clips;
  // Entries without moves borrow the clip of another, so they are passed over here and in Perform.
  for (const Animation3D& entry : catalogue->acts)
    if (entry.IsIn(set) && !entry.moves.empty()) clips.push_back(entry.clip);
  return clips;
}
void CharacterAnimation::Perform(const std::string& clip) {
  for (const Animation3D& entry : catalogue->acts)
    if (entry.clip == clip && !entry.moves.empty()) Play(entry);
}

void CharacterAnimation::PlayReaction(const std::string& bodyPart) {
  if (bodyPart.empty()) return;
  // 14% of touches just end the wait for an idle act. Of the rest 16% go straight to "Full", which
  // is also the fallback when the part's own set gives nothing. The second test plays the part's
  // act as it asks for its length.
  if (Random::Value() > 0.86f)
    untilIdle_ = 0;
  else if (Random::Value() < 0.16f || PlayFrom(bodyPart) == 0)
    PlayFrom("Full");
}

void CharacterAnimation::PlayFaceReaction(const FacePart& part) {
  static constexpr Expression kFaces[] = {Expression::Happy, Expression::Surprised, Expression::Pleased};
  int face = Random::Range(0, 3);
  bool mouth = part.Is("Mouth");
  if (part.Is("Nose")) return;
  // One number picks both look and voice: with two voices, 2 gives Pleased and voice 0. A touched
  // mouth makes the face while the eyes blink; otherwise the eyes make it and the mouth stays
  // Neutral.
  Grimace(mouth ? Expression::Blink : kFaces[face], mouth ? kFaces[face] : Expression::Neutral);
  if (mouth && !voices.empty()) Sound(voices[static_cast<size_t>(face) % voices.size()]);
}

// For a moment.
void CharacterAnimation::Grimace(Expression eyes, Expression mouth) {
  constexpr float kShown = 0.85f;
  Express(eyes, mouth);
  // A blink's pending end sets the whole face to Neutral and would cut the look short. The next
  // blink is at least 1.7 seconds off, twice as long as the look lasts.
  CancelCalls("blink");
  untilBlink_ = std::max(untilBlink_, 2 * kShown);
  CallAfter(
      kShown, [this] { Express(Expression::Neutral, Expression::Neutral); }, "face");
}
void CharacterAnimation::Laugh() {
  Grimace(Expression::Happy, Expression::Happy);
  if (Has("Mouth") && !voices.empty()) Sound(voices[0]);
}

void CharacterAnimation::FeelPoke(const FacePart* part) {
  if (!part) {
    if (PlayFrom(pose_) == 0) Laugh();
  } else if (part->Is("Nose")) {
    Grimace(Expression::Dizzy, Expression::Surprised);
  } else {
    PlayFaceReaction(*part);
  }
}
// It tickles now and then.
void CharacterAnimation::FeelBrush() {
  if (Random::Value() < 0.3f) Laugh();
}

const std::string& CharacterAnimation::Resting() const {
  static const std::string kBreathing = "CharacterIdle3Breathing1";
  return pose_.empty() ? kBreathing : pose_;
}
void CharacterAnimation::SetPose(const std::string& clip, float farthestTurn) {
  farthestTurn_ = farthestTurn;
  if (clip == pose_) return;
  pose_ = clip;
  wasTouched_ = true;
  // The dropped act may have a sound still waiting for its delay; it must not be heard in the new
  // pose.
  CancelCalls("sound");
  current_ = nullptr;
  Express(Expression::Neutral, Expression::Neutral);
  clips_->CrossFade(Resting(), 0.4f);
}
void CharacterAnimation::HoldStill(bool still) {
  isStill_ = still;
  if (!still || !current_ || pose_.empty()) return;
  current_ = nullptr;
  clips_->CrossFade(pose_, 0.15f);
}

void CharacterAnimation::Freeze(bool frozen) {
  isFrozen_ = frozen;
  for (const Ref<AnimationState>& state : clips_->States()) state->speed = frozen ? 0 : 1;
  // Both calls would set the face back to Neutral in the middle of the photo. The parts still run
  // their own OnFrame, so the mouth can ease into Pleased.
  CancelCalls("blink");
  CancelCalls("face");
  Express(Expression::Neutral, frozen ? Expression::Pleased : Expression::Neutral);
}

std::vector<Ref<FacePart>> CharacterAnimation::Face() const { return GetAllBelow<FacePart>(); }
void CharacterAnimation::Express(Expression eyes, Expression mouth) {
  for (const Ref<FacePart>& part : Face()) part->Express(part->Is("Mouth") ? mouth : eyes);
}

// --- Every frame

void CharacterAnimation::OnFrame() {
  MoveEyes();
  if (isFrozen_) return;
  RunFace();
  RunSpin();
  bool playing = current_ && clips_->IsPlaying(current_->clip);
  // spun_ stays above 0 until RunSpin finds the doll slow enough, so it does not idle while it
  // turns.
  if (playing || spun_ > 0) return;
  if (current_) Express(Expression::Neutral, Expression::Neutral);
  current_ = nullptr;
  if (!clips_->IsPlaying(Resting())) clips_->CrossFade(Resting(), 0.3f);
  // The order matters: the time is taken off only when it may idle, so the wait stands still while
  // it holds still.
  if (isStill_ || !idlesByItself || (untilIdle_ -= Time::DeltaTime()) > 0) return;
  PlayFrom(!pose_.empty() ? pose_ : wasTouched_ ? "Idle" : "Tutorial");
}

// Where the finger is, or where the head turns to.
void CharacterAnimation::MoveEyes() {
  Vector3 way = Owner().InverseTransformDirection(-head->Forward()) * 1.7f;
  if (watches_) {
    constexpr float kAtEyes = 0.95f;
    Vector3 eyes = Camera::Main()->WorldToScreen(head->TransformPoint({0, kAtEyes, 0}));
    // A finger a fifth of the screen's height away gives a full gaze. On a screen 1000 high, 100
    // to the right of the eyes gives 0.5, and 200 or more gives 1.
    way = (Vector3(watched_.x, watched_.y, 0) - Vector3(eyes.x, eyes.y, 0)) /
          (0.2f * static_cast<float>(Screen::Height()));
  }
  Vector2 gaze{way.x, way.y};
  if (gaze.Length() > 1) gaze = gaze.Normalized();
  for (const Ref<FacePart>& part : Face()) {
    part->Look(gaze);
    part->SetLids(lids);
  }
}

void CharacterAnimation::RunFace() {
  float before = time_;
  time_ += Time::DeltaTime();
  // A step falls due in the one frame whose span holds it, its start included and its end not. So
  // none comes twice, and one at 0 comes in the act's first frame.
  auto due = [&](const std::vector<FaceStep>& steps, bool mouth) {
    for (const FaceStep& step : steps)
      if (step.time >= before && step.time < time_)
        for (const Ref<FacePart>& part : Face())
          if (part->Is("Mouth") == mouth) part->Express(step.expression);
  };
  if (current_) {
    due(current_->eyes, false);
    due(current_->mouth, true);
    return;
  }
  untilBlink_ -= Time::DeltaTime();
  if (untilBlink_ > 0) return;
  untilBlink_ = Random::Range(2.f, 5.f);
  for (const Ref<FacePart>& part : Face())
    if (part->Is("Eye")) part->Express(Expression::Blink);
  CallAfter(
      0.14f, [this] { Express(Expression::Neutral, Expression::Neutral); }, "blink");
}

void CharacterAnimation::Spin(float degrees) {
  rotateSpeed_ = degrees;
  resetRotation_ = false;
}

// It coasts, and is giddy after a whirl.
void CharacterAnimation::RunSpin() {
  float yaw = Owner().LocalEulerAngles().y;
  if (resetRotation_) {
    yaw = MoveTowardsAngle(yaw, 0, 300 * Time::DeltaTime());
    // Seen from 0 the angle gets a sign: 359.95 counts as -0.05, which is near enough to stop.
    resetRotation_ = std::abs(MoveTowardsAngle(0, yaw, 360)) > 0.1f;
  } else {
    // Measured from facing front, so it can't pass farthestTurn_ to either side: with 30, a yaw of
    // 28 turned by 5 ends at 30. With 180 it turns freely.
    yaw = MoveTowardsAngle(0, yaw + rotateSpeed_, farthestTurn_);
  }
  Owner().SetLocalEulerAngles({0, yaw, 0});
  constexpr float kFast = 9, kAudible = 40, kSound = 120;
  float speed = std::abs(rotateSpeed_);
  spun_ += speed;
  if (speed > kFast && !whirls_ && pose_.empty()) whirls_ = PlayFrom("Whirl") > 0;
  // Silent for the first 40 degrees, then about once in 120.
  if (spun_ > kAudible && (untilSpinSound_ -= speed) < 0) {
    Sound(spinSound);
    untilSpinSound_ = kSound;
  }
  // At 60 frames a second it loses 5% a frame, so 20 degrees a frame fade to 0.3 in about 1.4
  // seconds.
  rotateSpeed_ *= 1 - Clamp01(3 * Time::DeltaTime());
  if (speed > 0.3f) return;
  rotateSpeed_ = spun_ = 0;
  // The flag is cleared even in a pose, but only without one does it play "Spun" and turn back to
  // the front.
  if (std::exchange(whirls_, false) && pose_.empty()) {
    PlayFrom("Spun");
    FaceCamera();
  }
}

}  // namespace Facelet

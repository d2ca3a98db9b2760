/*
 * Poses the big head: one main clip runs underneath, reactions are blended over it, and the bones
 * that fingers hold are corrected afterwards. Tick places the main clip by the song's beat;
 * LateTick corrects jaw, head and eyes, picks the faces for pulled parts and hands all reactions
 * to the player. Reactions are switched by their play flags, which take effect only when LateTick
 * blends them. While reactionBreakerTime_ runs, all reactions are blended out and PlayAnimation
 * does nothing. As long as song_ is -1, neither the beat nor the idle habits apply.
 */
#include "modules/Creakhall/basement/BasementMonsterAnimation.h"

#include "engine/core/Random.h"
#include "modules/Creakhall/basement/Basement.h"

using namespace engine;

namespace Creakhall {

static float Drawn(Vector2 range) { return Random::Range(range.x, range.y); }

void BasementMonsterAnimation::AnimationReactionObject::Fields(FieldVisitor& f) {
  f("clip", clip), f("layer", layer), f("weight", weight), f("crossFadeTime", crossFadeTime);
  f("minMaxReactionWeight", minMaxReactionWeight), f("mixingTransformBones", mixingTransformBones);
}

// Called every frame for each reaction. One that is off, or not allowed, goes to weight 0 over a
// fixed 0.2 s, whatever its own crossFadeTime is.
void BasementMonsterAnimation::AnimationReactionObject::Blend(Animation& player, bool allowed) {
  player.Blend(clip, play && allowed ? weight : 0, play && allowed ? crossFadeTime : 0.2f);
}

void BasementMonsterAnimation::Fields(FieldVisitor& f) {
  f("monsterAnimator", monsterAnimator), f("startTeeth", startTeeth), f("idleStart", idleStart);
  f("restFace", restFace), f("wakeupReaction", wakeupReaction), f("pokeGeneralReaction", pokeGeneralReaction);
  f("brainSpinReaction", brainSpinReaction), f("playTeethReaction", playTeethReaction);
  f("dragBothEyesReaction", dragBothEyesReaction), f("eyeBlink", eyeBlink);
  f("eyeBlinkSpecial", eyeBlinkSpecial), f("bounces", bounces), f("bounceBreakers", bounceBreakers);
  f("beatsPerBounce", beatsPerBounce), f("animationReactions", animationReactions);
  f("dragReactions", dragReactions), f("nextBounceBreakerTime", nextBounceBreakerTime);
  f("nextEyeBlinkTime", nextEyeBlinkTime), f("nextSpecialEyeBlinkCount", nextSpecialEyeBlinkCount);
  f("leftEyeInstrument", leftEyeInstrument), f("rightEyeInstrument", rightEyeInstrument);
  f("noseInstrument", noseInstrument), f("topLip", topLip), f("bottomLip", bottomLip);
  f("leftMouthSide", leftMouthSide), f("rightMouthSide", rightMouthSide);
}

void BasementMonsterAnimation::Init() {
  MonsterSubComponent::Init();
  const BasementMonsterBoneHookup& bones = monster->monsterBoneHookup;
  m_main02_JNT_ = bones.GetBone(m_main02_JNT_name);
  for (AnimationReactionObject& one : animationReactions) {
    const Ref<AnimationState> state = monsterAnimator->State(one.clip);
    state->layer = one.layer;
    for (const std::string& bone : one.mixingTransformBones) state->AddMixingTransform(*bones.GetBone(bone));
  }
  monsterAnimator->State(restFace)->layer = -1;
  monsterAnimator->Play(restFace);
  monsterAnimator->Play(idleStart);
  nextEyeBlink_ = Drawn(nextEyeBlinkTime);
  nextSpecialEyeBlink_ = RoundToInt(Drawn(nextSpecialEyeBlinkCount));
  nextBounceBreaker_ = Drawn(nextBounceBreakerTime);
}

// Remembers where the jaw and its direct children are before any finger holds them; QuietJaw leads
// them back to these places.
void BasementMonsterAnimation::Setup() {
  const Ref<SceneObject> jaw = monster->monsterBoneHookup.GetBone(m_jawRoot_JNT_name);
  mouthAnimTrans_.push_back({jaw, jaw->LocalPosition()});
  for (SceneObject* child : jaw->Children())
    mouthAnimTrans_.push_back({Ref<SceneObject>(child), child->LocalPosition()});
}

// Null if no reaction has this clip, which SetReaction passes over silently. The pointer leads
// into animationReactions, so it holds only while that list stays as it is.
BasementMonsterAnimation::AnimationReactionObject* BasementMonsterAnimation::Find(const std::string& clip) {
  const auto found = std::ranges::find(animationReactions, clip, &AnimationReactionObject::clip);
  return found == animationReactions.end() ? nullptr : &*found;
}

float BasementMonsterAnimation::Length(const std::string& clip) const {
  return monsterAnimator->State(clip)->Length();
}

void BasementMonsterAnimation::SetReaction(const std::string& clip, bool play) {
  if (AnimationReactionObject* reaction = Find(clip)) reaction->play = play;
}

// --- Its dance. The clip is where the song is, so that it keeps time at any pitch.

void BasementMonsterAnimation::Loop(int song) {
  song_ = song;
  const size_t last = bounces.size() - 1;
  // A negative song means the sleeping clip. Songs beyond the list share the last bounce: with
  // three bounces, song 5 plays the one at index 2.
  const std::string& clip = song < 0 ? idleStart : bounces[std::min(static_cast<size_t>(song), last)];
  // Queued, so a reaction started just before plays out first. The state is kept because Tick sets
  // its time.
  loop_ = monsterAnimator->CrossFadeQueued(clip, 0.4f);
}

void BasementMonsterAnimation::Tick() {
  const BasementSongSequencer& songs = *Game::RoomAs<Basement>()->songSequencer;
  // With 2 beats a bounce, beat 5 gives 2.5: halfway through the third round of the clip. The
  // sleeping clip isn't steered and runs at its own speed.
  if (loop_ && song_ >= 0) loop_->SetNormalizedTime(songs.GetBeat() / beatsPerBounce);
}

// Rewinds first, so that a clip that is asked for again starts from its beginning. Callers then
// use Loop to queue the dance behind it.
void BasementMonsterAnimation::Break(const std::string& clip, float fade) {
  monsterAnimator->Rewind(clip);
  monsterAnimator->CrossFade(clip, fade);
}

void BasementMonsterAnimation::WakeUp() {
  Break(wakeupReaction, 0.4f);
  // For the length of the scream no other reaction shows. When this time is up, LateTick also ends
  // the intro.
  reactionBreakerTime_ = Length(wakeupReaction);
  isPlayingIntroAnimation_ = true;
  Loop(0);
  startTeeth->WakeUp();
}

// Leaves reactionBreakerTime_ alone, so faces still blend over the poke. A sleeping monster goes
// back to its sleeping clip, as song_ is still -1.
void BasementMonsterAnimation::Poke() {
  Break(pokeGeneralReaction, 0.2f);
  Loop(song_);
}

// The dance changes to the next song here, at the start of the spin, while the sequencer changes
// the music only once the new clips are loaded.
void BasementMonsterAnimation::SpinBrainReaction(int nextSong) {
  Break(brainSpinReaction, 0.2f);
  reactionBreakerTime_ = Length(brainSpinReaction);
  Loop(nextSong);
}

void BasementMonsterAnimation::PlayAnimation(const std::string& clip, bool isReactionBreaker) {
  if (clip.empty() || reactionBreakerTime_ > 0) return;
  // Only a breaker shuts out what follows; any other clip can be cut short by the next call.
  if (isReactionBreaker) reactionBreakerTime_ = Length(clip);
  Break(clip, 0.1f);
  Loop(song_);
}

void BasementMonsterAnimation::PlayTeethReaction() {
  SetReaction(playTeethReaction, true);
  // Each call draws the time anew, so the face stays as long as the calls come close enough
  // together.
  playTeethReactionTime_ = Random::Range(1.0f, 1.5f);
}

// --- What it does by itself

void BasementMonsterAnimation::Blink() {
  // The count starts at 0. If 6 was drawn, blinks 0 to 5 are plain and the seventh is special; a 5
  // drawn then makes number 11 the next. The numbers are compared for equality, so a draw has to
  // round to at least 1.
  const bool isSpecial = eyeBlinks_ == nextSpecialEyeBlink_;
  if (isSpecial) nextSpecialEyeBlink_ += RoundToInt(Drawn(nextSpecialEyeBlinkCount));
  ++eyeBlinks_;
  currentBlink_ = isSpecial ? eyeBlinkSpecial : eyeBlink;
  monsterAnimator->Rewind(currentBlink_);
  SetReaction(currentBlink_, true);
  blinkTime_ = Length(currentBlink_);
  // Counted from the start of this blink, so its length is added: a blink of 0.3 s and a draw of 7
  // make 7.3 s.
  nextEyeBlink_ = blinkTime_ + Drawn(nextEyeBlinkTime);
}

void BasementMonsterAnimation::BounceBreaker() {
  const size_t last = bounceBreakers.size() - 1;
  // The last one is switched off first, as another song may bring another clip. Idle, the only
  // caller, runs only with song_ at 0 or more, which the index below needs.
  SetReaction(currentBounceBreaker_, false);
  currentBounceBreaker_ = bounceBreakers[std::min(static_cast<size_t>(song_), last)];
  monsterAnimator->Rewind(currentBounceBreaker_);
  SetReaction(currentBounceBreaker_, true);
  bounceBreakerTime_ = Length(currentBounceBreaker_);
  nextBounceBreaker_ = bounceBreakerTime_ + Drawn(nextBounceBreakerTime);
}

void BasementMonsterAnimation::Idle(float seconds) {
  const BasementMonsterInteraction& interaction = monster->monsterInteraction;
  const AnimationReactionObject* teeth = Find(playTeethReaction);
  // Both countdowns go on while somebody plays, so a blink that is overdue comes as soon as the
  // head has been left alone long enough.
  nextEyeBlink_ -= seconds;
  nextBounceBreaker_ -= seconds;
  if ((blinkTime_ -= seconds) < 0) SetReaction(currentBlink_, false);
  if ((bounceBreakerTime_ -= seconds) < 0) SetReaction(currentBounceBreaker_, false);
  canBlinkTimer_ -= seconds;
  if (interaction.HasInstrumentTouch() || !interaction.instrumentsAreActive || (teeth && teeth->play)) {
    // Each frame of playing starts the 3 s of quiet over. With its time at 0, a running bounce
    // breaker is switched off in the next frame.
    canBlinkTimer_ = 3;
    bounceBreakerTime_ = 0;
  }
  if (canBlinkTimer_ > 0) return;
  if (nextEyeBlink_ < 0 && bounceBreakerTime_ <= 0) Blink();
  if (nextBounceBreaker_ < 0) BounceBreaker();
}

// --- What fingers do to it

bool BasementMonsterAnimation::IsAnyHeld(std::initializer_list<const InteractionInstrument*> parts) const {
  return std::ranges::any_of(parts, [](const InteractionInstrument* part) { return part->IsHeld(); });
}

// Held lips don't chew.
void BasementMonsterAnimation::QuietJaw(float seconds) {
  const bool held = IsAnyHeld({&*topLip, &*bottomLip, &*leftMouthSide, &*rightMouthSide});
  // 1 is the clip's jaw, 0 the resting one. At 4 a second the change takes a quarter of a second,
  // and halfway the jaw moves half as far as its clip wants.
  mouthAnimWeight_ = Clamp01(mouthAnimWeight_ + (held ? -4 : 4) * seconds);
  for (const AnimTrans& one : mouthAnimTrans_)
    one.trans->SetLocalPosition(Lerp(one.initPosition, one.trans->LocalPosition(), mouthAnimWeight_));
}

void BasementMonsterAnimation::FollowPulls() {
  for (const DragReaction& one : dragReactions) {
    AnimationReactionObject* reaction = Find(one.reaction);
    if (!reaction) continue;
    reaction->play = one.instrument->IsHeld();
    if (!reaction->play) continue;
    const Vector2 range = reaction->minMaxReactionWeight;
    // The face is as strong as the pull, within the reaction's range: with 0 to 0.8, a full pull
    // of 1 gives 0.8.
    reaction->weight = Clamp(one.instrument->GetRepositionOverMaxClamp(), range.x, range.y);
  }
  // Goes by position, so dragReactions needs at least four entries in their fixed order. Both ears
  // count here just as both eyes do.
  auto held = [this](size_t i) { return dragReactions[i].instrument->IsHeld(); };
  const bool both = (held(0) && held(1)) || (held(2) && held(3));
  SetReaction(dragBothEyesReaction, both);
  if (!both) return;
  // Has to come after the loop above, which has just switched the single faces on. When one part
  // is let go, that loop brings back the face of the other.
  for (const DragReaction& one : dragReactions) SetReaction(one.reaction, false);
  SetReaction(playTeethReaction, false);
}

// Toward the side that is pulled down.
void BasementMonsterAnimation::TiltHead(float seconds) {
  const float corners =
      rightMouthSide->boneController->amountRepositioned - leftMouthSide->boneController->amountRepositioned;
  const bool held = IsAnyHeld({&*leftEyeInstrument, &*rightEyeInstrument, &*leftMouthSide, &*rightMouthSide});
  // Only a pull downwards counts: a y of -0.3 gives 0.3, a pull upwards 0.
  auto down = [](const InteractionInstrumentDrag& eye) {
    return std::max(-eye.GetTouchRepositioning().y, 0.0f);
  };
  const float eyes = down(*leftEyeInstrument) - down(*rightEyeInstrument);
  MoveOn(smoothMouthSideAngle_, held ? corners : 0, 8, seconds);
  // With the left eye 0.3 down and the corners 0.1 apart, the target is (0.3 + 0.1) * 2.5 = 1,
  // which at full weight tilts the head by an angle of 2.
  MoveOn(eyeDragHorizontal_, held ? (eyes + corners) * 2.5f : 0, held ? 6.0f : 4.0f, seconds);
  eyeDragWeight_ = Clamp01(eyeDragWeight_ + (held ? 4 : -4) * seconds);
  // A held nose takes the turn that comes from the mouth corners out step by step.
  const Quaternion wanted = noseInstrument->IsHeld()
                                ? Slerp(mouthSideRotSmooth_, {}, Clamp01(8 * seconds))
                                : Quaternion::AngleAxis(smoothMouthSideAngle_ * 8, {1, 0, 0});
  mouthSideRotSmooth_ = wanted;
  const Quaternion tilt = Quaternion::AngleAxis(eyeDragHorizontal_ * eyeDragWeight_ * 2, {0, 0, 1});
  // Turns on from the rotation the bone has now. This counts on the clips setting the bone anew
  // each frame; otherwise the tilt would add up.
  m_main02_JNT_->SetLocalRotation(m_main02_JNT_->LocalRotation() * tilt * mouthSideRotSmooth_);
}

// An eye that hangs out looks a little away from its socket while it is held: it has no back.
void BasementMonsterAnimation::TurnEyes(float seconds) {
  const IntereactionInstrumentEye* eyes[] = {&*leftEyeInstrument, &*rightEyeInstrument};
  for (int i = 0; i < 2; ++i) {
    const IntereactionInstrumentEye& eye = *eyes[i];
    MoveOn(eyeAnimWeights_[i], eye.IsHeld() ? 0.0f : 1.0f, 8, seconds);
    const Vector3 way = eye.Place() - eye.Socket().mainBone->Position();
    // An eye closer than 0.1 to its socket has no clear direction to look in, so it is left as it
    // is.
    if (!eye.HasPoppedOut() || Dot(way, way) < 0.01f) continue;
    const Quaternion animated = eye.transformRef->Parent()->Rotation(),
                     away = Quaternion::LookRotation(way, animated * Vector3(0, 1, 0));
    // Starts from the parent's rotation each time, so nothing adds up. A fully held eye, at weight
    // 0, turns 0.4 of the way; at weight 0.5 it is 0.2.
    eye.transformRef->SetRotation(Slerp(animated, away, 0.4f * (1 - eyeAnimWeights_[i])));
  }
}

void BasementMonsterAnimation::LateTick() {
  const float seconds = Time::DeltaTime();
  if (reactionBreakerTime_ > 0 && (reactionBreakerTime_ -= seconds) <= 0) isPlayingIntroAnimation_ = false;
  QuietJaw(seconds);
  TiltHead(seconds);
  TurnEyes(seconds);
  if (playTeethReactionTime_ > 0 && (playTeethReactionTime_ -= seconds) <= 0)
    SetReaction(playTeethReaction, false);
  FollowPulls();
  // After FollowPulls, so that the weights are this frame's. What Idle switches on below is
  // blended in the next frame.
  for (AnimationReactionObject& one : animationReactions)
    one.Blend(*monsterAnimator, reactionBreakerTime_ <= 0);
  if (song_ >= 0) Idle(seconds);
}

}  // namespace Creakhall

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

void BasementMonsterAnimation::AnimationReactionObject::Blend(Animation& player, bool allowed) {
  player.Blend(clip, play && allowed ? weight : 0, play && allowed ? crossFadeTime : 0.2f);
}

void BasementMonsterAnimation::Fields(FieldVisitor& f) {
  f("monsterAnimator", monsterAnimator), f("startTeeth", startTeeth), f("idleStart", idleStart);
  f("wakeupReaction", wakeupReaction), f("pokeGeneralReaction", pokeGeneralReaction);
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
  _m_main02_JNT = bones.GetBone(m_main02_JNT_name);
  for (AnimationReactionObject& one : animationReactions) {
    const Ref<AnimationState> state = monsterAnimator->State(one.clip);
    state->layer = one.layer;
    for (const std::string& bone : one.mixingTransformBones) state->AddMixingTransform(*bones.GetBone(bone));
  }
  monsterAnimator->Play(idleStart);
  _nextEyeBlink = Drawn(nextEyeBlinkTime);
  _nextSpecialEyeBlink = RoundToInt(Drawn(nextSpecialEyeBlinkCount));
  _nextBounceBreaker = Drawn(nextBounceBreakerTime);
}

void BasementMonsterAnimation::Setup() {
  const Ref<SceneObject> jaw = monster->monsterBoneHookup.GetBone(m_jawRoot_JNT_name);
  _mouthAnimTrans.push_back({jaw, jaw->LocalPosition()});
  for (SceneObject* child : jaw->Children())
    _mouthAnimTrans.push_back({Ref<SceneObject>(child), child->LocalPosition()});
}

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
  _song = song;
  const size_t last = bounces.size() - 1;
  const std::string& clip = song < 0 ? idleStart : bounces[std::min(static_cast<size_t>(song), last)];
  _loop = monsterAnimator->CrossFadeQueued(clip, 0.4f);
}

void BasementMonsterAnimation::Tick() {
  const BasementSongSequencer& songs = *Game::RoomAs<Basement>()->songSequencer;
  if (_loop && _song >= 0) _loop->SetNormalizedTime(songs.GetBeat() / beatsPerBounce);
}

void BasementMonsterAnimation::Break(const std::string& clip, float fade) {
  monsterAnimator->Rewind(clip);
  monsterAnimator->CrossFade(clip, fade);
}

void BasementMonsterAnimation::WakeUp() {
  Break(wakeupReaction, 0.4f);
  _reactionBreakerTime = Length(wakeupReaction);
  _isPlayingIntroAnimation = true;
  Loop(0);
  startTeeth->WakeUp();
}

void BasementMonsterAnimation::Poke() {
  Break(pokeGeneralReaction, 0.2f);
  Loop(_song);
}

void BasementMonsterAnimation::SpinBrainReaction(int nextSong) {
  Break(brainSpinReaction, 0.2f);
  _reactionBreakerTime = Length(brainSpinReaction);
  Loop(nextSong);
}

void BasementMonsterAnimation::PlayAnimation(const std::string& clip, bool isReactionBreaker) {
  if (clip.empty() || _reactionBreakerTime > 0) return;
  if (isReactionBreaker) _reactionBreakerTime = Length(clip);
  Break(clip, 0.1f);
  Loop(_song);
}

void BasementMonsterAnimation::PlayTeethReaction() {
  SetReaction(playTeethReaction, true);
  _playTeethReactionTime = Random::Range(1.0f, 1.5f);
}

// --- What it does by itself

void BasementMonsterAnimation::Blink() {
  float length;
  if (_eyeBlinks++ == _nextSpecialEyeBlink) {
    _nextSpecialEyeBlink = _eyeBlinks + RoundToInt(Drawn(nextSpecialEyeBlinkCount));
    SetReaction(eyeBlinkSpecial, true);
    _blinkSpecialTime = length = Length(eyeBlinkSpecial);
  } else {
    monsterAnimator->Rewind(eyeBlink);
    monsterAnimator->Play(eyeBlink);
    length = Length(eyeBlink);
  }
  _nextEyeBlink = length + Drawn(nextEyeBlinkTime);
}

void BasementMonsterAnimation::BounceBreaker() {
  const size_t last = bounceBreakers.size() - 1;
  SetReaction(_currentBounceBreaker, false);
  _currentBounceBreaker = bounceBreakers[std::min(static_cast<size_t>(_song), last)];
  monsterAnimator->Rewind(_currentBounceBreaker);
  SetReaction(_currentBounceBreaker, true);
  _bounceBreakerTime = Length(_currentBounceBreaker);
  _nextBounceBreaker = _bounceBreakerTime + Drawn(nextBounceBreakerTime);
}

void BasementMonsterAnimation::Idle(float seconds) {
  const BasementMonsterInteraction& interaction = monster->monsterInteraction;
  const AnimationReactionObject* teeth = Find(playTeethReaction);
  _nextEyeBlink -= seconds;
  _nextBounceBreaker -= seconds;
  if ((_blinkSpecialTime -= seconds) < 0) SetReaction(eyeBlinkSpecial, false);
  if ((_bounceBreakerTime -= seconds) < 0) SetReaction(_currentBounceBreaker, false);
  _canBlinkTimer -= seconds;
  if (interaction.HasInstrumentTouch() || !interaction.instrumentsAreActive || (teeth && teeth->play)) {
    _canBlinkTimer = 3;
    _bounceBreakerTime = 0;
  }
  if (_canBlinkTimer > 0) return;
  if (_nextEyeBlink < 0 && _bounceBreakerTime <= 0) Blink();
  if (_nextBounceBreaker < 0) BounceBreaker();
}

// --- What fingers do to it

bool BasementMonsterAnimation::IsAnyHeld(std::initializer_list<const InteractionInstrument*> parts) const {
  return std::ranges::any_of(parts, [](const InteractionInstrument* part) { return part->IsHeld(); });
}

// Held lips don't chew.
void BasementMonsterAnimation::QuietJaw(float seconds) {
  const bool held = IsAnyHeld({&*topLip, &*bottomLip, &*leftMouthSide, &*rightMouthSide});
  _mouthAnimWeight = Clamp01(_mouthAnimWeight + (held ? -4 : 4) * seconds);
  for (const AnimTrans& one : _mouthAnimTrans)
    one.trans->SetLocalPosition(Lerp(one.initPosition, one.trans->LocalPosition(), _mouthAnimWeight));
}

void BasementMonsterAnimation::FollowPulls() {
  for (const DragReaction& one : dragReactions) {
    AnimationReactionObject* reaction = Find(one.reaction);
    if (!reaction) continue;
    reaction->play = one.instrument->IsHeld();
    if (!reaction->play) continue;
    const Vector2 range = reaction->minMaxReactionWeight;
    reaction->weight = Clamp(one.instrument->GetRepositionOverMaxClamp(), range.x, range.y);
  }
  auto held = [this](size_t i) { return dragReactions[i].instrument->IsHeld(); };
  const bool both = (held(0) && held(1)) || (held(2) && held(3));
  SetReaction(dragBothEyesReaction, both);
  if (!both) return;
  for (const DragReaction& one : dragReactions) SetReaction(one.reaction, false);
  SetReaction(playTeethReaction, false);
}

// Toward the side that is pulled down.
void BasementMonsterAnimation::TiltHead(float seconds) {
  const float corners =
      rightMouthSide->boneController->amountRepositioned - leftMouthSide->boneController->amountRepositioned;
  const bool held = IsAnyHeld({&*leftEyeInstrument, &*rightEyeInstrument, &*leftMouthSide, &*rightMouthSide});
  auto down = [](const InteractionInstrumentDrag& eye) {
    return std::max(-eye.GetTouchRepositioning().y, 0.0f);
  };
  const float eyes = down(*leftEyeInstrument) - down(*rightEyeInstrument);
  MoveOn(_smoothMouthSideAngle, held ? corners : 0, 8, seconds);
  MoveOn(_eyeDragHorizontal, held ? (eyes + corners) * 2.5f : 0, held ? 6.0f : 4.0f, seconds);
  _eyeDragWeight = Clamp01(_eyeDragWeight + (held ? 4 : -4) * seconds);
  const Quaternion wanted = noseInstrument->IsHeld()
                                ? Slerp(_mouthSideRotSmooth, {}, Clamp01(8 * seconds))
                                : Quaternion::AngleAxis(_smoothMouthSideAngle * 8, {1, 0, 0});
  _mouthSideRotSmooth = wanted;
  const Quaternion tilt = Quaternion::AngleAxis(_eyeDragHorizontal * _eyeDragWeight * 2, {0, 0, 1});
  _m_main02_JNT->SetLocalRotation(_m_main02_JNT->LocalRotation() * tilt * _mouthSideRotSmooth);
}

// An eye that hangs out looks a little away from its socket while it is held: it has no back.
void BasementMonsterAnimation::TurnEyes(float seconds) {
  const IntereactionInstrumentEye* eyes[] = {&*leftEyeInstrument, &*rightEyeInstrument};
  for (int i = 0; i < 2; ++i) {
    const IntereactionInstrumentEye& eye = *eyes[i];
    MoveOn(_eyeAnimWeights[i], eye.IsHeld() ? 0.0f : 1.0f, 8, seconds);
    const Vector3 way = eye.Place() - eye.Socket().mainBone->Position();
    if (!eye.HasPoppedOut() || Dot(way, way) < 0.01f) continue;
    const Quaternion animated = eye.transformRef->Parent()->Rotation(),
                     away = Quaternion::LookRotation(way, animated * Vector3(0, 1, 0));
    eye.transformRef->SetRotation(Slerp(animated, away, 0.2f * (1 - _eyeAnimWeights[i])));
  }
}

void BasementMonsterAnimation::LateTick() {
  const float seconds = Time::DeltaTime();
  if (_reactionBreakerTime > 0 && (_reactionBreakerTime -= seconds) <= 0) _isPlayingIntroAnimation = false;
  QuietJaw(seconds);
  TiltHead(seconds);
  TurnEyes(seconds);
  if (_playTeethReactionTime > 0 && (_playTeethReactionTime -= seconds) <= 0)
    SetReaction(playTeethReaction, false);
  FollowPulls();
  for (AnimationReactionObject& one : animationReactions)
    one.Blend(*monsterAnimator, _reactionBreakerTime <= 0);
  if (_song >= 0) Idle(seconds);
}

}  // namespace Creakhall

/*
 * Turns what happens to a character into sounds and particles. OnEvent answers single happenings
 * at once, while Tick keeps the lasting sounds of water, belts and transport going and plays what
 * was flagged through Ask since it last got that far. The remembered play ids link one call to the
 * next: a new voice cuts off the last one, a bounce can be swallowed by the one before it, and a
 * tap waits for the previous tap to end.
 */
#include "modules/Jiggum/characters/CharacterSounds.h"

#include <cmath>

#include "modules/Jiggum/effects/JelliesParticleHub.h"
#include "toolkit/sound/VezaraVeved.h"

using namespace engine;

namespace Jiggum {

using Hub = JelliesAudioHubGame;
using enum CharacterEvent;

// The first is how far a bounce sound must have played before another may replace it, the second
// the speed above which moving through water is heard.
static constexpr float kBounceAgain = 0.15f, kSwims = 0.2f;

void CharacterSounds::Fields(FieldVisitor& f) {
  f("footstepSound", footstepSound), f("danceFootstepSound", danceFootstepSound), f("crawlSound", crawlSound);
  f("climbingGrabSound", climbingGrabSound), f("climbObjectFootSound", climbObjectFootSound);
  f("climbObjectHandSound", climbObjectHandSound), f("armFlapSound", armFlapSound);
  f("greetingSound", greetingSound), f("openMouthSound", openMouthSound), f("tappedSound", tappedSound);
  f("surprisedSound", surprisedSound), f("landingSound", landingSound), f("punchSound", punchSound);
  f("jumpSound", jumpSound), f("jumpWaterSound", jumpWaterSound), f("gruntSound", gruntSound);
  f("climbingStartSound", climbingStartSound), f("climbingEndJumpSound", climbingEndJumpSound);
}

// Every voice shares one play id, so a landing cuts off a jump that is still heard.
void CharacterSounds::Say(const Effect& sound) {
  if (!Toolkit::VezaraVeved::Instance()) return;
  Toolkit::VezaraVeved::Instance()->StopEffectByPlayId(voiceEffectPlayId_);
  voiceEffectPlayId_ = Hub::Play(sound);
}

// One tap is heard after the other.
void CharacterSounds::PlaySelected() {
  const auto& audio = Toolkit::VezaraVeved::Instance();
  // The flag stays up while the last tap still sounds, so a later call plays it; several taps in
  // that time become one.
  if (!shouldPlaySelect || !audio || audio->IsEffectPlaying(tappedEffectPlayId_)) return;
  shouldPlaySelect = false;
  tappedEffectPlayId_ = Hub::Play(tappedSound);
}

void CharacterSounds::PlayFootstep(const JCharacterController& character) {
  // The first match wins: crawling hides stickiness, and stickiness hides dancing.
  if (character.State() == CharacterState::Crouching)
    Hub::Play(crawlSound);
  else if (character.IsStuck())
    Hub::Play(&Hub::StickingOnStickyJelly);
  else
    Hub::Play(character.IsDancing() ? danceFootstepSound : footstepSound);
  // Grass is heard on top of the step chosen above, not instead of it.
  if (character.SteppedOnGrass()) Hub::Play(&Hub::FootstepsOnGrass);
}

void CharacterSounds::PlayAsked(const JCharacterController& character) {
  const auto isAsked = [this](FigureSound sound) {
    // Reading a request also clears it, so asking twice before a tick still sounds once.
    return std::exchange(asked_[static_cast<size_t>(sound)], false);
  };
  if (isAsked(FigureSound::OpenMouth)) Say(openMouthSound);
  if (isAsked(FigureSound::Footstep)) PlayFootstep(character);
  if (isAsked(FigureSound::HandGrab)) Hub::Play(climbingGrabSound);
  if (isAsked(FigureSound::ClimbFoot)) Hub::Play(climbObjectFootSound);
  if (isAsked(FigureSound::ClimbHand)) Hub::Play(climbObjectHandSound);
  if (isAsked(FigureSound::ArmFlap)) Hub::Play(armFlapSound);
  // Greeting and OpenMouth both go through Say, so when both are asked for in one tick the
  // greeting, coming last, is the one left sounding.
  if (isAsked(FigureSound::Greeting)) Say(greetingSound);
}

void CharacterSounds::PlayBounce(JelliesAudioHubGame::Effect JelliesAudioHubGame::*sound) {
  const auto& audio = Toolkit::VezaraVeved::Instance();
  if (!audio) return;
  // Both kinds of bounce share this id. With the last one at 0.1 the new one is dropped, even a
  // super bounce after a plain one; at 0.2 the old one is stopped and the new one starts. A
  // negative time holds nothing back.
  const float time = audio->TimeForEffect(bounceEffectPlayId_);
  if (time >= 0 && time <= kBounceAgain) return;
  audio->StopEffectByPlayId(bounceEffectPlayId_);
  bounceEffectPlayId_ = Hub::Play(sound);
}

// Up out of the water, or down into it.
static void Splash(const JCharacterController& character, bool enters) {
  const float way = character.Velocity().y;
  // Without vertical speed there is no splash, nor when water is entered while rising.
  if (way == 0 || (enters && way > 0)) return;
  const Rect bounds = character.Bounds();
  // Sinking in, or leaving upwards, splashes at the feet; dropping out below splashes at the head,
  // the part that leaves last.
  JelliesParticleHub::Fire("WaterSplash", {bounds.Center().x, !enters && way < 0 ? bounds.YMax() : bounds.y},
                           0);
}

void CharacterSounds::OnEvent(const JCharacterController& character, CharacterEvent event) {
  const Vector2 at = character.Position(), middle = character.Bounds().Center();
  switch (event) {
    case Jump:
      return Say(character.IsInWater() ? jumpWaterSound : jumpSound);
    case SwimStroke:
      return Say(jumpWaterSound);
    case Land:
      return Say(landingSound);
    case Surprise:
      return Say(surprisedSound);
    case CharacterEvent::Bounce:
      return PlayBounce(&Hub::BounceOnBouncyJelly);
    case SuperBounce:
      return PlayBounce(&Hub::BounceOnSuperBouncyJelly);
    case Punch:
      return Say(punchSound);
    case Stuck:
      // Only getting stuck grunts; each new try to move shares just the splat and the sticky sound
      // below.
      Say(gruntSound);
      [[fallthrough]];
    case StuckMove:
      JelliesParticleHub::Fire("StuckSplat", at);
      // The comma with void() drops the result of Play, so that it can stand in the return of a
      // void method.
      return Hub::Play(&Hub::StickingOnStickyJelly), void();
    case Released:
      JelliesParticleHub::Fire("StuckSplat", at);
      return Hub::Play(&Hub::ReleasedFromStickyJelly), void();
    case EnterWater:
      Splash(character, true);
      return Hub::Play(&Hub::EnteringWater), void();
    case LeaveWater:
      Splash(character, false);
      return Hub::Play(&Hub::ExitingWater), void();
    case Climb:
      return Say(climbingStartSound);
    case ClimbJump:
      return Say(climbingEndJumpSound);
    case Transport:
      JelliesParticleHub::Fire("TeleportStart", middle);
      return Hub::Play(&Hub::EnterTransportJelly), void();
    case TransportBounce:
      return Hub::Play(&Hub::BounceInTransportJelly), void();
    case TransportEnd:
      JelliesParticleHub::Fire("TeleportEnd", middle, 0);
      return Hub::Play(&Hub::ExitTransportJelly), void();
    case PulledUp:
      return;
  }
}

void CharacterSounds::Tick(const JCharacterController& character) {
  const Vector2 velocity = character.Velocity(), push = character.ConveyorPush();
  // While hidden, the requests made through Ask are not read and wait until it shows again.
  if (character.IsHidden()) return Hub::KeepPlaying(&Hub::MoveInTransportJelly, transportSoundSource_);
  PlayAsked(character);
  // Sideways speed counts even on the ground, vertical speed only off it: a velocity of (0, 0.5)
  // is heard when floating but not when standing.
  if (character.IsInWater() &&
      (std::abs(velocity.x) > kSwims || (std::abs(velocity.y) > kSwims && !character.IsGrounded())))
    Hub::KeepPlaying(&Hub::MovingThroughWater, isInWaterSoundSource_);
  if (push == Vector2()) return;
  // A belt pushing up takes the left sound: (0, 1) plays left, (1, 0) plays right.
  if (push.x < 0 || push.y >= 1)
    Hub::KeepPlaying(&Hub::ConveyorLeft, conveyorLeftSoundSource_);
  else
    Hub::KeepPlaying(&Hub::ConveyorRight, conveyorRightSoundSource_);
}

}  // namespace Jiggum

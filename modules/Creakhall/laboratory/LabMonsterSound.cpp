/*
 * Turns named events of the monster's animation into sounds. LabMonsterAnimationEvents registers
 * its methods as operations and hands the name it gets to a method of LabMonsterSound, which looks
 * it up in a table of its own and plays the effect of the audio hub that stands there. The happy
 * idle loop alone is held back by a clock. One event makes no sound here: it tells the mixing
 * controller to apply the mix.
 */
#include "modules/Creakhall/laboratory/LabMonsterSound.h"

#include "engine/core/Time.h"
#include "modules/Creakhall/laboratory/Laboratory.h"

using namespace engine;

namespace Creakhall {

using Hub = LabAudioHub;
using Sounds = std::map<std::string_view, AudioManager::Effect Hub::*>;

// A name that isn't in the table is passed over without a sound or an error. The tables hold which
// member of the hub to play, not the effect itself, so each can be filled once, on the first call.
// Their keys are views of literals, which live as long as the program.
static void PlayOf(const Sounds& sounds, const std::string& event) {
  if (const auto found = sounds.find(event); found != sounds.end())
    AudioManager::PlayEffect(Sound(found->second));
}

void LabMonsterSound::PlayHit(Event event) const {
  static const Sounds sounds{{"a", &Hub::monsterPokeA},
                             {"b", &Hub::monsterPokeB},
                             {"fight", &Hub::monsterPokeFightOff},
                             {"hitground", &Hub::monsterHitGroundFall},
                             {"hitgroundcomeback", &Hub::monsterFallingOverAndGettingUp},
                             {"throwjumpcatch", &Hub::monsterThrowJumpCatch},
                             {"poor", &Hub::monsterPoorEffect}};
  PlayOf(sounds, event);
}

void LabMonsterSound::MonsterMove(Event event) const {
  static const Sounds sounds{{"walkstopright", &Hub::monsterWalkStopRight},
                             {"runstopleft", &Hub::monsterrRunStopLeft}};
  PlayOf(sounds, event);
}

void LabMonsterSound::AtTable(Event event) const {
  static const Sounds sounds{{"popdown", &Hub::monsterPopdown},
                             {"popup", &Hub::monsterPopup},
                             {"happy", &Hub::monsterHappy},
                             {"surpised", &Hub::monsterSurprised}};
  PlayOf(sounds, event);
}

void LabMonsterSound::IdleLoop(Event event) {
  static const Sounds sounds{{"a", &Hub::monsterIdleALoop},
                             {"b", &Hub::monsterIdleBLoop},
                             {"angry", &Hub::monsterIdleAngryLoop},
                             {"happy", &Hub::monsterIdleHappyLoop},
                             {"breaker", &Hub::monsterIdleBrakerBallDown},
                             {"ballsdown", &Hub::monsterIdleBallsDownLoop}};
  // The pause counts from the last time it was played, as a refused one leaves the clock alone:
  // after one at 12 s, one at 17 s is still dropped and one at 17.1 s is heard. The other loops
  // have no such pause.
  if (event == "happy") {
    if (Time::Now() - lastHappyIdleTime_ <= kHappyPause) return;
    lastHappyIdleTime_ = Time::Now();
  }
  PlayOf(sounds, event);
}

void LabMonsterSound::Reaction(Event event) const {
  static const Sounds sounds{{"happy", &Hub::monsterReactionGenHappy},
                             {"armhappy", &Hub::monsterReactionArmHappy},
                             {"angry", &Hub::monsterReactionGenAngry},
                             {"indifferent", &Hub::monsterReactionGenIndifferent}};
  PlayOf(sounds, event);
}

void LabMonsterSound::ApplyMixOnMonster(Event event) const {
  static const Sounds sounds{{"a", &Hub::monsterTransformGenA},
                             {"b", &Hub::monsterTransformGenB},
                             {"c", &Hub::monsterTransformGenC},
                             {"armgrow", &Hub::monsterTransformArmGrow}};
  PlayOf(sounds, event);
}

void LabMonsterSound::PlayPoof() const { AudioManager::PlayEffect(Sound(&Hub::MonsterTransformation)); }

void LabMonsterAnimationEvents::Fields(FieldVisitor& f) {
  using Events = LabMonsterAnimationEvents;
  f.Operation("PlayHit", this, &Events::PlayHit), f.Operation("MonsterMove", this, &Events::MonsterMove);
  f.Operation("AtTable", this, &Events::AtTable), f.Operation("IdleLoop", this, &Events::IdleLoop);
  f.Operation("Reaction", this, &Events::Reaction), f.Operation("Wave", this, &Events::Wave);
  f.Operation("PlayTransformationSound", this, &Events::PlayTransformationSound);
  f.Operation("ApplyMixResultOnMonsterEvent", this, &Events::ApplyMixResultOnMonsterEvent);
}

// The poof is heard even when the name isn't in the table. monsterSound_ is fetched in OnStart, so
// no event may come before that.
void LabMonsterAnimationEvents::PlayTransformationSound(std::string event) {
  monsterSound_->ApplyMixOnMonster(event);
  monsterSound_->PlayPoof();
}

void LabMonsterAnimationEvents::ApplyMixResultOnMonsterEvent() {
  Laboratory::Here().mixingController->ApplyMixResultOnMonster();
}

}  // namespace Creakhall

/*
 * Makes flowers play notes when pressed and lets a monster in a tree be startled.
 * JungleFlowerManager takes the presses, asks the flowers in turn which collider was hit and plays
 * the note with the same index. A finger that then moves on is offered to WalkWith. TreeMonster
 * aims the look at the player, while TreeMonsterAnimation fades its weight and runs on two timers
 * set by a touch: one starts the climb back, the other allows the next touch.
 */
#include "modules/Creakhall/corridors/LaboratoryCorridor.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Creakhall/doors/Door.h"
#include "modules/Creakhall/game/Utils.h"
#include "modules/Creakhall/player/Character.h"
#include "modules/Creakhall/sounds/AudioHub.h"

using namespace engine;
using Toolkit::STTouch;
using Toolkit::STTouchState;

namespace Creakhall {

// --- Flowers

void JungleFlower::Init() {
  for (const std::string& note : notes) noteIndexes_.push_back(NoteSequence::NumberOf(note));
  // Gives each collider an index, so NoteOf is in range for every hit. Missing notes become 0 and
  // surplus ones are dropped.
  noteIndexes_.resize(colliders.size());
}

// Where colliders overlap, the first in the list wins.
int JungleFlower::GetColliderIndexOnTouch(const STTouch& touch) const {
  for (size_t i = 0; i < colliders.size(); ++i)
    if (IsTouched(*colliders[i], touch)) return static_cast<int>(i);
  return -1;
}

void JungleFlowerManager::Fields(FieldVisitor& f) {
  f("soundEffectsOnTouch", soundEffectsOnTouch), f("particlesOnTouch", particlesOnTouch);
  f("pollenOnTouch", pollenOnTouch), f("window", window);
  f("jungleFlowers", jungleFlowers), f("transposeNote", transposeNote);
}

void JungleFlowerManager::Setup() {
  Toolkit::RoradeVoriz::Instance()->AddTouchDelegate({this, &JungleFlowerManager::OnTouch},
                                                     STTouchPriority::CORRIDOR_OBJECT_HIGHPRIO);
}

void JungleFlowerManager::OnTouch(const Toolkit::TouchList& touches) {
  for (STTouch* touch : touches)
    if (touch->State == STTouchState::Press && !touch->Used && Sing(*touch)) {
      // Handlers that check Used leave this touch alone from now on.
      touch->Used = true;
      activeTouches_.push_back(touch);
    }
  // A finger stays listed until it ends or WalkWith returns true. WalkWith is asked only once the
  // finger has moved more than 0.05, and again on later calls as long as it refuses.
  std::erase_if(activeTouches_, [](const Ref<STTouch>& touch) {
    return touch->Ended() ||
           (Utils::ScreenShare(touch->Position - touch->StartPosition).Length() > 0.05f && WalkWith(*touch));
  });
}

bool JungleFlowerManager::Sing(const STTouch& touch) {
  for (const Ref<JungleFlower>& flower : jungleFlowers) {
    const int index = flower->GetColliderIndexOnTouch(touch);
    if (index < 0) continue;
    SceneObject& blossom = flower->Blossom(index).Owner();
    // The collider's centre is local to the blossom, so it is turned into a world point first.
    for (const Ref<ParticleSystem>& system : {particlesOnTouch, pollenOnTouch})
      system->Owner().SetPosition(blossom.TransformPoint(flower->Blossom(index).Center()));
    // A window open by 0.5 gives -1.25. max keeps a negative amount from turning the draught
    // around.
    pollenOnTouch->velocityOverLifetime.x = -2.5f * std::max(0.0f, window->GetOpenAmount());
    particlesOnTouch->Play();
    pollenOnTouch->Emit(7);
    if (Ref<Animation> animation = blossom.Get<Animation>()) {
      // Rewound first, so that a blossom touched again in mid-animation starts anew.
      animation->Rewind();
      animation->Play();
    }
    // at throws if the transposed note is outside the list. A negative sum becomes a huge index in
    // the cast and throws as well.
    AudioManager::PlayEffect(
        soundEffectsOnTouch.at(static_cast<size_t>(flower->NoteOf(index) + transposeNote)), &touch);
    return true;
  }
  return false;
}

// --- In the tree

void TreeMonster::Setup() {
  if (Ref<Character> player = Game::Instance()->character)
    monsterLookAt.LookAtTransform(&player->Owner(), lookAtOffset, 0.1f, true);
}

void TreeMonsterAnimation::Fields(FieldVisitor& f) {
  SimpleAnimationInteractible::Fields(f);
  f("animOnTouch", animOnTouch), f("animClimb", animClimb), f("animIdle", animIdle);
  f("crossFadeTime", crossFadeTime), f("treeAnimOnTouch", treeAnimOnTouch);
  f("treeAnimation", treeAnimation), f("soundEffect", soundEffect);
}

void TreeMonsterAnimation::OnTouchStart(STTouch* touch) {
  if (Time::Now() <= timeToTouchAgain_) return;
  animationRef->CrossFade(animOnTouch->Name(), crossFadeTime);
  treeAnimation->Rewind(treeAnimOnTouch->Name());
  treeAnimation->Play(treeAnimOnTouch->Name());
  AudioManager::PlayEffect(soundEffect, touch);
  // With a clip of 2 s the climb starts after 3 to 6 s. If the climb takes 1.5 s, the next touch
  // counts after 4.5 to 7.5 s.
  waitForNextAnimation_ = animOnTouch->Length() + Random::Range(1.0f, 4.0f);
  timeToTouchAgain_ = Time::Now() + waitForNextAnimation_ + animClimb->Length();
}

// It looks at the player again a moment before it can be startled again.
void TreeMonsterAnimation::Tick() {
  const float seconds = Time::DeltaTime();
  // Fires once, in the tick that brings the timer to 0 or below; after that the first test fails
  // until the next touch.
  if (waitForNextAnimation_ > 0 && (waitForNextAnimation_ -= seconds) <= 0) {
    animationRef->CrossFade(animClimb->Name(), crossFadeTime);
    animationRef->CrossFadeQueued(animIdle->Name(), crossFadeTime);
  }
  // At 3 a second the weight goes from 1 to 0, or back, in a third of a second.
  lookAtT_ = Clamp01(lookAtT_ + (Time::Now() > timeToTouchAgain_ - 1 ? 3 : -3) * seconds);
  Get<TreeMonster>()->monsterLookAt.SetLookAtWeight(lookAtT_);
}

}  // namespace Creakhall

#include "modules/Greenvat/character/CharacterEventReceiver.h"

#include <algorithm>
#include <array>

#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/evolution/EvolutionManager.h"

using namespace engine;

namespace Greenvat {

struct FaceEvent {
  std::string_view event, state;  // without a state it is called as the event
};

static constexpr std::array kEyeEvents{
    FaceEvent{"EyeBlink"},
    FaceEvent{"EyeDoubleBlink"},
    FaceEvent{"EyeLongBlink"},
    FaceEvent{"EyeSquint", "EyeSquintLoop"},
    FaceEvent{"EyeSquintLoop"},
    FaceEvent{"EyeNeutralPose", "Idle"},
    FaceEvent{"EyeNeutralLoop", "Idle"},
    FaceEvent{"EyeHappyLoop", "Idle"},
    FaceEvent{"EyeEnergeticLoop", "Idle"},
    FaceEvent{"EyeAngryLoop"},
    FaceEvent{"EyeSadLoop"},
    FaceEvent{"EyeSleepyLoop"},
    FaceEvent{"EyeReactHappy", "EyeReactionHappy"},
    FaceEvent{"EyeReactionSad", "EyeReactSad"},
    FaceEvent{"EyeReactAngry"},
    FaceEvent{"EyeReactSurprised"},
    FaceEvent{"EyeReactWoozy"},
    FaceEvent{"EyeLookRight"},
    FaceEvent{"EyeLookLeft"},
};
// The other ones are called as what they play.
static constexpr std::array kMouthEvents{
    FaceEvent{"MouthNeutralLoop", "Idle"},
    FaceEvent{"MouthReactSmallSmile", "MouthReactHappy"},
    FaceEvent{"MouthReactBigSmile", "MouthReactHappy"},
    FaceEvent{"MouthReactYummy", "MouthReactTasty"},
};

void CharacterEventReceiver::Receive(std::string_view event) {
  if (event == "SeedSpit") return SeedSpit();
  if (event == "SeedFart") return SeedFart();
  CharacterFigure& figure = character_.Figure();
  if (event.starts_with("Eye")) {
    const auto found = std::ranges::find(kEyeEvents, event, &FaceEvent::event);
    if (found != kEyeEvents.end()) figure.AnimateEyeReaction(found->state.empty() ? event : found->state);
    return;
  }
  const auto found = std::ranges::find(kMouthEvents, event, &FaceEvent::event);
  figure.AnimateMouthReaction(found == kMouthEvents.end() ? event : found->state);
}

void CharacterEventReceiver::RestFace() {
  struct Rest {
    std::string_view eyes, mouth;
  };
  // Grumpy, mischievous, neutral, energetic, happy, and without any.
  static constexpr std::array<Rest, 6> kRest{
      Rest{"EyeAngryLoop", "MouthAngryLoop"}, {"EyeSquintLoop", "MouthHappyLoop"},
      {"EyeNeutralLoop", "MouthNeutralLoop"}, {"EyeEnergeticLoop", "MouthHappyLoop"},
      {"EyeHappyLoop", "MouthHappyLoop"},     {"EyeNeutralLoop", "MouthNeutralLoop"}};
  const Rest& rest = kRest[static_cast<size_t>(Clamp(character_.GetPersonality(), 0, 5))];
  Receive(rest.eyes);
  Receive(rest.mouth);
}

// --- The seed

void CharacterEventReceiver::SeedSpit() {
  EvolutionManager* evolution = EvolutionManager::Instance().Get();
  if (evolution && evolution->CanSpawnSeed())
    evolution->OnSeedShouldSpawn(&character_, character_.MouthPosition(), EvoSeedSpawnType::Spit);
}

void CharacterEventReceiver::SeedFart() {
  EvolutionManager* evolution = EvolutionManager::Instance().Get();
  if (evolution && evolution->CanSpawnSeed())
    evolution->OnSeedShouldSpawn(&character_, character_.Figure().Bone("root_jnt_anim").Position(),
                                 EvoSeedSpawnType::Fart);
}

}  // namespace Greenvat

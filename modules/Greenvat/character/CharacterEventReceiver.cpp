/*
 * Offers named operations that animation clips can call, and passes them on to the figure's face
 * and legs, the plant's voice or the seed spawning. Fields registers one operation for each row of
 * a table, and each leads to its own instance of OnFace, which picks eyes or mouth by the event's
 * name. RestFace sends its two events through Receive, so it takes the same way as a name that
 * comes from outside. figure has to be set before a face or dance event arrives; character may
 * stay null, and then voice and seeds are left out.
 */
#include "modules/Greenvat/character/CharacterEventReceiver.h"

#include <algorithm>
#include <array>

#include "modules/Greenvat/character/CharacterPlant.h"
#include "modules/Greenvat/evolution/EvolutionManager.h"

using namespace engine;

namespace Greenvat {

struct FaceEvent {
  const char* event;
  std::string_view state;  // empty: it is called as the event
};

// A row's position becomes the template argument of OnFace, so a new row is registered without
// further code. Its event has to begin with Eye to reach the eyes; any other name goes to the
// mouth. Several events may share a state, as both smiles do with MouthReactHappy.
static constexpr std::array kFaceEvents{FaceEvent{"EyeBlink"},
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
                                        FaceEvent{"EyeLookRight"},
                                        FaceEvent{"EyeLookLeft"},
                                        FaceEvent{"EyeReactWoozy"},
                                        FaceEvent{"MouthHappyLoop"},
                                        FaceEvent{"MouthNeutralLoop", "Idle"},
                                        FaceEvent{"MouthSadLoop"},
                                        FaceEvent{"MouthAngryLoop"},
                                        FaceEvent{"MouthReactSmallSmile", "MouthReactHappy"},
                                        FaceEvent{"MouthReactBigSmile", "MouthReactHappy"},
                                        FaceEvent{"MouthReactHappy"},
                                        FaceEvent{"MouthReactSurprised"},
                                        FaceEvent{"MouthReactShocked"},
                                        FaceEvent{"MouthReactDisgust"},
                                        FaceEvent{"MouthReactScared"},
                                        FaceEvent{"MouthReactTasty"},
                                        FaceEvent{"MouthReactYummy", "MouthReactTasty"},
                                        FaceEvent{"MouthReactLaughter"},
                                        FaceEvent{"MouthReactWow"},
                                        FaceEvent{"MouthReactYawn"},
                                        FaceEvent{"MouthSayName"},
                                        FaceEvent{"MouthReactSad"},
                                        FaceEvent{"MouthSpit"},
                                        FaceEvent{"MouthReactPuke"},
                                        FaceEvent{"MouthReactNiceAaa"},
                                        FaceEvent{"MouthReactNiceOoo"},
                                        FaceEvent{"MouthReactNiceMmm"},
                                        FaceEvent{"MouthReactDislike"},
                                        FaceEvent{"MouthChewClosed"}};

// The operation is registered as a member function without arguments, so the row has to be part of
// the function itself. EyeSquint is row 3, and OnFace<3> plays EyeSquintLoop on the eyes.
template <size_t I>
void CharacterEventReceiver::OnFace() {
  const FaceEvent& face = kFaceEvents[I];
  const std::string_view event = face.event, state = face.state.empty() ? event : face.state;
  // The event is asked and not the state, because a state such as Idle exists for eyes and mouth
  // alike and would not tell them apart.
  if (event.starts_with("Eye")) return figure->AnimateEyeReaction(state);
  figure->AnimateMouthReaction(state);
}

// Unfolds into one registration per index, in the order of the table.
template <size_t... I>
void CharacterEventReceiver::AddFaces(FieldVisitor& f, std::index_sequence<I...>) {
  (f.Operation(kFaceEvents[I].event, this, &CharacterEventReceiver::OnFace<I>), ...);
}

void CharacterEventReceiver::Fields(FieldVisitor& f) {
  Component::Fields(f);
  // The count is taken from the table, so the two cannot drift apart.
  AddFaces(f, std::make_index_sequence<kFaceEvents.size()>());
  // These strings are how a caller names an operation; renaming one here means renaming it in the
  // clips as well.
  f.Operation("OnVoice", this, &CharacterEventReceiver::OnVoice);
  f.Operation("OnDanceStep", this, &CharacterEventReceiver::OnDanceStep);
  f.Operation("SeedSpit", this, &CharacterEventReceiver::SeedSpit);
  f.Operation("SeedFart", this, &CharacterEventReceiver::SeedFart);
}

// Uses figure unchecked, just as OnFace does.
void CharacterEventReceiver::OnDanceStep() { figure->Legs().ForceStep(); }

void CharacterEventReceiver::Receive(std::string_view event) { Call(*this, event); }

// The number is cast straight to VoiceEffect, so giving that enum other values changes what
// existing clips say.
void CharacterEventReceiver::OnVoice(int audioID) {
  if (character) character->Voice().PlayVoice(static_cast<VoiceEffect>(audioID));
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
  // The order of the rows is the order of personalities: 3 is energetic. A number outside the
  // table is pulled to its nearest end, and a plant that is only looked at has no character and
  // takes row 5.
  const Rest& rest = kRest[static_cast<size_t>(Clamp(character ? character->GetPersonality() : 5, 0, 5))];
  // These are event names, not states: EyeNeutralLoop goes through the table and comes out as
  // Idle.
  Receive(rest.eyes);
  Receive(rest.mouth);
}

// --- The seed

void CharacterEventReceiver::SeedSpit() {
  // Playing the spawn clip does not bring a seed by itself; it appears when this event comes.
  // Whether one may spawn is therefore asked at this moment, and if not, or without a manager,
  // nothing appears.
  EvolutionManager* evolution = EvolutionManager::Instance().Get();
  if (character && evolution && evolution->CanSpawnSeed())
    evolution->OnSeedShouldSpawn(character, character->MouthPosition(), EvoSeedSpawnType::Spit);
}

void CharacterEventReceiver::SeedFart() {
  EvolutionManager* evolution = EvolutionManager::Instance().Get();
  // The same conditions as for SeedSpit, but the seed starts at a bone found by name, so the rig
  // has to keep that joint's name.
  if (character && evolution && evolution->CanSpawnSeed())
    evolution->OnSeedShouldSpawn(character, character->Figure().Bone("root_jnt_anim").Position(),
                                 EvoSeedSpawnType::Fart);
}

}  // namespace Greenvat

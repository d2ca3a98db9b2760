/*
 * Counts the blob's element as evolved on start, then lets three delays run side by side: by
 * default the fanfare after 0.3 seconds, the spoken name after 1.5 and the chart after 4. The
 * confetti sounds follow their own clock in OnFrame. The blob, the tracker and the chart must be
 * there, while the sign and the face may be missing.
 */
#include "modules/Periodo/lab/CongratulationsController.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Periodo/blob/BlobController.h"
#include "modules/Periodo/blob/BlobFaceController.h"
#include "modules/Periodo/saves/EvolutionTracker.h"
#include "modules/Periodo/sounds/AudioManager.h"
#include "modules/Periodo/sounds/Music.h"

using namespace engine;

namespace Periodo {

void CongratulationsController::Fields(FieldVisitor& f) {
  f("PulldownChart", Chart), f("VoiceAudioSource", VoiceAudioSource), f("Sign", Sign);
  f("WaitForPulldownDuration", WaitForPulldownDuration);
  f("WaitForAudioClipDuration", WaitForAudioClipDuration), f("WaitForFanfare", WaitForFanfare);
  f("confettiSoundTimes", confettiSoundTimes);
}

void CongratulationsController::OnStart() {
  AudioManager::PreLoad("confetti");
  Ref<BlobController> blob = BlobController::Instance();
  EvolutionTracker::Instance()->EvolveElement(blob->MainDescription->AtomicNumber);
  if (Sign) Sign->SetText(blob->MainDescription->Name());
  RoomAmbience::SetPlaying(false);
  CallAfter(WaitForFanfare, Action([] { AudioManager::Play("fanfare"); }));
  CallAfter(WaitForAudioClipDuration, Action(this, [this] {
              if (BlobFaceController::Instance()) BlobFaceController::Instance()->SayMyName(VoiceAudioSource);
            }));
  CallAfter(WaitForPulldownDuration, Action(this, [this] { Chart->DragDown(); }));
}

void CongratulationsController::OnFrame() {
  if (confettiSoundIndex_ >= confettiSoundTimes.size()) return;
  confettiSoundTimer_ += Time::DeltaTime();
  // The clock isn't set back after a sound, so the times count from the start and should rise. At
  // most one sound starts per frame: with 1, 1 and 2.5 the second comes a frame after the first.
  if (confettiSoundTimer_ < confettiSoundTimes[confettiSoundIndex_]) return;
  ++confettiSoundIndex_;
  AudioManager::Play("confetti", Random::Range(0.9f, 1.1f), 0.5f);
}

}  // namespace Periodo

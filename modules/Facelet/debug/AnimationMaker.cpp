/*
 * Draws a small panel in which a clip name, face steps and a sound delay are typed in, played on
 * the doll and saved. The buttons work on the same fields: playing parses them into trial_ and
 * hands that to the AnimControl, and saving writes them out as text. Saving doesn't parse, so it
 * keeps the steps just as they were typed.
 */
#include "modules/Facelet/debug/AnimationMaker.h"

#include "engine/animation/Animation.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Files.h"
#include "engine/gui/Gui.h"
#include "modules/Facelet/debug/SavedDoll.h"

using namespace engine;

namespace Facelet {

void AnimationMaker::Fields(FieldVisitor& f) {
  f("anim", anim), f("sound", sound), f("clip", clip_), f("eyes", eyes_), f("mouth", mouth_),
      f("soundDelay", soundDelay_);
}

void AnimationMaker::OnEnable() { StartGui(); }

void AnimationMaker::OnGui() {
  Gui::BeginArea({10, 10, 330, 230}, &Gui::Skin().box);
  clip_ = Gui::TextField(clip_);
  eyes_ = Gui::TextField(eyes_);
  mouth_ = Gui::TextField(mouth_);
  Gui::Label(Format("Sound after {0:F1} seconds", soundDelay_));
  soundDelay_ = Gui::Slider(soundDelay_, 0, 5);
  Gui::BeginHorizontal();
  if (Gui::Button("Play")) PlayAnim();
  if (Gui::Button("Stop")) StopAnim();
  if (Gui::Button("Save")) Save();
  Gui::EndHorizontal();
  Gui::EndArea();
}

// "0.2 Happy, 1.8 Neutral"
static std::vector<FaceStep> ReadSteps(const std::string& text) {
  std::vector<FaceStep> steps;
  // Blank pieces are skipped, so an empty field or a comma at the end gives no step. A malformed
  // one throws out of ReadText.
  for (const std::string& step : Split(text, ','))
    if (!Trim(step).empty()) steps.emplace_back().ReadText(Trim(step));
  return steps;
}

void AnimationMaker::PlayAnim() {
  trial_ = {};
  try {
    trial_.eyes = ReadSteps(eyes_);
    trial_.mouth = ReadSteps(mouth_);
  } catch (const std::invalid_argument& e) {
    return Log::Error(e.what(), this);
  }
  trial_.anim3D = clip_;
  trial_.soundDelay = soundDelay_;
  trial_.isVoiceSound = false;
  StopAnim();
  if (Ref<AnimationState> state = anim->Rig().State(clip_)) state->wrap = ClipWrap::kOnce;
  // The AnimControl keeps this pointer and reads it in later frames, so trial_ has to be a member
  // and not a local.
  anim->Play3D(&trial_, sound ? ActSounds::Clips{sound} : ActSounds::Clips());
}

void AnimationMaker::StopAnim() { anim->Stop(); }

void AnimationMaker::Save() const {
  const std::string file = SavedDoll::File("AnimSave.txt");
  std::string entry = "- {clip: " + clip_ + ", eyes: [" + eyes_ + "], mouth: [" + mouth_ + "]";
  entry += Format(", soundDelay: {0}, fadeTime: 0.2}}\n", soundDelay_);
  if (sound) entry += "- {act: " + clip_ + ", clips: [" + sound->Name() + "]}\n";
  // The old text is read and written again with the entry at its end; a file that can't be read
  // counts as empty.
  Files::Write(file, Files::Read(file).value_or("") + entry + "\n");
}

}  // namespace Facelet

/*
 * Pairs voice clips with mouth animations in a list that goes through Fields, and looks up the
 * animation for a clip by its name.
 */
#pragma once
// Which clips a plant's mouth moves to, and how.
#include <algorithm>
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace Greenvat {

struct VoiceToMouthAnimation {
  std::string voiceClipName, mouthAnimation;
  void Fields(engine::FieldVisitor& f) {
    f("voiceClipName", voiceClipName), f("mouthAnimation", mouthAnimation);
  }
};

class VoiceToMouthAnimationBlueprint : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("mapping", mapping); }
  std::string MouthAnimationForVoice(const std::string& voice) const {  // empty: none
    // The first match wins, so a later entry with the same clip name is never reached.
    const auto found = std::ranges::find(mapping, voice, &VoiceToMouthAnimation::voiceClipName);
    return found == mapping.end() ? std::string() : found->mouthAnimation;
  }

 private:
  std::vector<VoiceToMouthAnimation> mapping;
};

}  // namespace Greenvat

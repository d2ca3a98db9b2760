/*
 * Holds sounds tied to frame numbers, with a frame count and a rate that the setters keep in
 * range. The field visitor reaches the two numbers directly, so OnLoaded passes them through the
 * same setters.
 */
#pragma once
// Sounds for the frames of a flip-book.
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace engine {
class AudioClip;
}

namespace MirelAudio {

struct AudioAnimationElement {
  engine::Ref<engine::AudioClip> AudioClip;
  int FrameIndex = 0;
  bool IsLoop = false;
  float Pitch = 1, Volume = 1;
  void Fields(engine::FieldVisitor& f);
};

class AudioAnimation : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnLoaded() override {
    SetFrameCount(m_FrameCount);
    SetFramesPerSecond(m_FramesPerSecond);
  }

  std::vector<AudioAnimationElement> Elements;
  int FrameCount() const { return m_FrameCount; }
  // At least one frame: 0 and -5 both become 1.
  void SetFrameCount(int count) { m_FrameCount = count < 2 ? 1 : count; }
  int FramesPerSecond() const { return m_FramesPerSecond; }
  // 0 becomes 1 and 90 becomes 60.
  void SetFramesPerSecond(int rate) { m_FramesPerSecond = engine::Clamp(rate, 1, 60); }
  // In their order; none beyond the last frame.
  std::vector<AudioAnimationElement> ElementsAt(int frameIndex) const;

 private:
  int m_FrameCount = 1, m_FramesPerSecond = 1;
};

}  // namespace MirelAudio

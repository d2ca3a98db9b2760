#pragma once
// Named animations of whatever acts in the clinic: the clips of the animation beside it, and the moods of its
// face. They make no sound while a scene comes or goes.
#include "modules/Critterdoc/faces/Moods.h"
#include "modules/Critterdoc/faces/PoseFrames.h"
#include "toolkit/pictures/flipbooks/SpriteAnimsHelper.h"

namespace Critterdoc {

class SpriteAnimsHelper : public Toolkit::SpriteAnimsHelper {
 public:
  SpriteAnimsHelper() { makePixelPerfect = false; }
  void Fields(engine::FieldVisitor& f) override;
  void OnCreate() override;
  void OnFrame() override;

 protected:
  bool IsSilent() const override;

 private:
  // A sound for a frame of a named animation, counted from its first one.
  struct NamedSound : AudioEvent {
    std::string AnimationName;
    void Fields(engine::FieldVisitor& f);
  };
  void AddMoods(const Moods& book);
  void AddRange(const engine::Ref<engine::AnimationState>& state, bool loops, int fps);
  void AddSound(NamedSound sound);
  std::vector<engine::Ref<Moods>> moods;
  std::vector<NamedSound> AudioEvents;
  std::string restMood = "Rest";  // what shows through where a mood says nothing
  engine::Ref<PoseFrames> poses_;
};

}  // namespace Critterdoc

#pragma once
// What a soft figure can do with its face: named animations of its blend shapes, one line each. In content:
//
//   class: Moods
//   moods:
//   - {name: Blink, shapes: ["Blink 0:0 0.08:100 0.2:0"]}
//   - {name: Eat, loop: true, shapes: [Eat 0:30 0.2:100 0.4:30]}
//
// Shapes that a mood doesn't name are as its figure rests. Of several books the first that has a mood counts.
#include "engine/animation/AnimationClip.h"

namespace Critterdoc {

struct Mood {
  std::string name;
  std::vector<std::string> shapes;  // a shape and its curve
  bool loop = false;
  bool rest = false;  // lies under all others
  float length = 0;   // of one that stands still
  int fps = 0;        // frames a second; 0: as usual
  engine::Ref<engine::AnimationClip> clip;
  void Fields(engine::FieldVisitor& f) {
    f("name", name), f("shapes", shapes), f("loop", loop), f("rest", rest), f("length", length),
        f("fps", fps);
  }
};

class Moods : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("moods", moods); }
  void OnLoaded() override;
  std::vector<Mood> moods;
};

}  // namespace Critterdoc

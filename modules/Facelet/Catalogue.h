#pragma once
// All that the doll can do. Its acts are put together from poses, which it holds for a while or swings
// through:
//   poses: [HandsToMouth lift 130 out -34, Chuckle sink 0.03 nod 7]
//   acts: [{clip: Giggle, moves: [0.1-1.9 HandsToMouth, 0.3-1.9 Chuckle 8], eyes: [0.2 Happy, 1.8 Neutral]}]
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/audio/AudioClip.h"
#include "modules/Facelet/FacePart.h"

namespace Facelet {

// A name, and how far each joint goes from where it rests: metres and degrees.
struct Pose {
  std::string name;
  std::vector<float> amounts;  // one a joint's curve
  void Fields(engine::FieldVisitor& f) { f("name", name), f("amounts", amounts); }
  void ReadText(std::string_view text);
};

// "0.1-1.9 HandsToMouth": held from when until when. "0.3-1.9 Chuckle 8": eight times to and fro.
struct Move {
  float from = 0, until = 0;
  std::string pose;
  int swings = 0;
  void Fields(engine::FieldVisitor& f) {
    f("from", from), f("until", until), f("pose", pose), f("swings", swings);
  }
  void ReadText(std::string_view text);
  float ShareAt(float time) const;  // of the pose; a little more than all of it when it gets there
  float End() const;
};

// "0.3 Happy": from when on.
struct FaceStep {
  float time = 0;
  Expression expression = Expression::Neutral;
  void Fields(engine::FieldVisitor& f) { f("time", time), f("expression", expression); }
  void ReadText(std::string_view text);
};

// A clip with what the face does meanwhile. One without moves takes the clip from an earlier one: only its
// face differs.
struct Animation3D {
  std::string clip;
  std::vector<Move> moves;
  bool loops = false;
  std::vector<std::string> sets;  // when it is played: "Idle", "Greeting", "Farewell", "Whirl", "Spun",
                                  // "Full", a part's or a pose's name
  std::vector<FaceStep> eyes, mouth;
  engine::Ref<engine::AudioClip> sound;
  float soundDelay = 0;
  bool isVoice = true;                         // is heard only with a mouth
  bool needsEyes = false, needsMouth = false;  // would look odd without
  bool IsIn(const std::string& set) const;
  void Fields(engine::FieldVisitor& f);
};

class Catalogue : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override { f("poses", poses), f("acts", acts); }
  void OnLoaded() override;
  std::vector<Pose> poses;
  std::vector<Animation3D> acts;
  // Those of a set that suit its face.
  std::vector<const Animation3D*> ActsOf(const std::string& set, bool hasEyes, bool hasMouth) const;
  const std::vector<engine::Ref<engine::AnimationClip>>& Clips() const { return clips_; }

 private:
  engine::Ref<engine::AnimationClip> MakeClip(const Animation3D& act) const;
  const Pose* Find(const std::string& name) const;
  std::vector<engine::Ref<engine::AnimationClip>> clips_;
};

}  // namespace Facelet

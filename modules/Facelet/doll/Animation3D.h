#pragma once
// All that the doll can do. Its acts are put together from poses, which it holds for a while or swings
// through:
//   poses: [HandsToMouth lift 130 out -34, Chuckle sink 0.03 nod 7]
//   acts: [{clip: Giggle, moves: [0.1-1.9 HandsToMouth, 0.3-1.9 Chuckle 8], eyes: [0.2 Happy, 1.8 Neutral]}]
#include <string>
#include <vector>

#include "engine/animation/AnimationClip.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Fields.h"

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

enum class Expressions { HAPPY, DISAPPOINTED, BLINK, SURPRISED, PROUD, PLEASED, NEUTRAL };
inline std::span<const engine::EnumName> EnumNames(Expressions) {
  static constexpr engine::EnumName names[] = {{"Happy", 0},     {"Disappointed", 1}, {"Blink", 2},
                                               {"Surprised", 3}, {"Proud", 4},        {"Pleased", 5},
                                               {"Neutral", 6}};
  return names;
}

// "0.3 Happy": from when on. Neutral leads back from the step before it.
struct FaceStep {
  float time = 0;
  Expressions expression = Expressions::NEUTRAL;
  void Fields(engine::FieldVisitor& f) { f("time", time), f("expression", expression); }
  void ReadText(std::string_view text);
};

// A clip with what the face does meanwhile. One without moves takes the clip from an earlier one: only its
// face differs.
struct Animations3DClass {
  std::string anim3D;
  std::vector<Move> moves;
  bool loops = false, stays = false;  // held when it has ended
  bool holds = false;                 // poses that last all of it are there before and after it
  std::vector<FaceStep> eyes, mouth;
  float soundDelay = 0;
  bool isVoiceSound = true;  // is heard only with a mouth
  float fadeTime = 0.2f;
  void Fields(engine::FieldVisitor& f);
};

// "Idle Wave:0,0,1 Sneeze*3": each name is a ticket in the draw. A number is one of the faces to a clip.
struct AnimationSet {
  std::string name;
  std::vector<std::string> clips;
  std::vector<int> variants;  // by clip
  void Fields(engine::FieldVisitor& f) { f("name", name), f("clips", clips), f("variants", variants); }
  void ReadText(std::string_view text);
};

class Animation3D : public engine::Asset {
 public:
  using Entry = const Animations3DClass*;
  void Fields(engine::FieldVisitor& f) override { f("poses", poses), f("acts", acts), f("sets", sets); }
  void OnLoaded() override;
  std::vector<Pose> poses;
  std::vector<Animations3DClass> acts;
  std::vector<AnimationSet> sets;
  Entry Find(const std::string& clip, int variant = 0) const;
  std::vector<Entry> Set(const std::string& name) const;  // empty when there is none of that name
  const std::vector<engine::Ref<engine::AnimationClip>>& Clips() const { return clips_; }

 private:
  engine::Ref<engine::AnimationClip> MakeClip(const Animations3DClass& act) const;
  const Pose* FindPose(const std::string& name) const;
  std::vector<engine::Ref<engine::AnimationClip>> clips_;
};

// What is heard of the acts: apart, since the dolls of the menu are silent.
class ActSounds : public engine::Asset {
 public:
  using Clips = std::vector<engine::Ref<engine::AudioClip>>;
  void Fields(engine::FieldVisitor& f) override { f("sounds", sounds); }
  Clips Of(const Animation3D& catalogue, Animation3D::Entry entry) const;

 private:
  struct Row {
    std::string act;
    int variant = 0;
    Clips clips;  // of which one is played
    void Fields(engine::FieldVisitor& f) { f("act", act), f("variant", variant), f("clips", clips); }
  };
  std::vector<Row> sounds;
};

}  // namespace Facelet

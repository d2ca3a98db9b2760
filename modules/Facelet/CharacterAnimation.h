#pragma once
// What the doll does: it greets, idles, reacts, is spun, and says goodbye.
#include <string>
#include <vector>

#include "engine/animation/Animation.h"
#include "engine/audio/AudioClip.h"
#include "modules/Facelet/FacePart.h"

namespace Facelet {

// "0.3 Happy": from when on.
struct FaceStep {
  float time = 0;
  Expression expression = Expression::Neutral;
  void Fields(engine::FieldVisitor& f) { f("time", time), f("expression", expression); }
  void ReadText(std::string_view text);
};

// A clip with what the face does meanwhile.
struct Animation3D {
  std::string clip;
  std::vector<std::string> sets;           // when it is played: "Idle", "Greeting", "Farewell", "Spun", "Full", or a part's name
  std::vector<FaceStep> eyes, mouth;
  engine::Ref<engine::AudioClip> sound;
  float soundDelay = 0;
  bool isVoice = true;                     // is heard only with a mouth
  bool needsMouth = false;                 // would look odd without one
  void Fields(engine::FieldVisitor& f) {
    f("clip", clip), f("sets", sets), f("eyes", eyes), f("mouth", mouth), f("sound", sound), f("soundDelay", soundDelay), f("isVoice", isVoice), f("needsMouth", needsMouth);
  }
};

class CharacterAnimation : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  // One of a set, each once before any comes again. Gives its length.
  float PlayFrom(const std::string& set);
  void PlayReaction(const std::string& bodyPart);
  void PlayFaceReaction(const FacePart& part);
  // For who chooses what it does instead.
  bool IsIdle() const { return !current_; }
  std::vector<std::string> ClipsOf(const std::string& set) const;
  void Perform(const std::string& clip);
  void SetPose(const std::string& clip);   // held still while a part is worked on; empty: lives again
  void Spin(float degrees);                // of a frame
  void FaceCamera() { resetRotation_ = true; }

  std::vector<engine::Ref<FacePart>> Face() const;
  void Express(Expression eyes, Expression mouth);

 private:
  float Play(const Animation3D& entry);
  bool HasMouth() const;
  void RunFace();
  void RunSpin();
  std::vector<Animation3D> catalogue;
  std::vector<engine::Ref<engine::AudioClip>> voices;  // when it gets a mouth
  bool idlesByItself = true;
  engine::Ref<engine::AudioClip> spinSound;
  engine::Ref<engine::Animation> clips_;
  std::vector<const Animation3D*> used_;
  const Animation3D* current_ = nullptr;
  std::string pose_;
  float time_ = 0, untilIdle_ = 4, untilBlink_ = 2, rotateSpeed_ = 0, spun_ = 0, untilSpinSound_ = 0;
  bool resetRotation_ = false, wasTouched_ = false;  // until then it points at what can be touched
};

}  // namespace Facelet

#pragma once
// What the doll does: it greets, idles, reacts, is spun, and says goodbye. Its eyes follow a finger.
#include <string>
#include <vector>

#include "engine/animation/Animation.h"
#include "modules/Facelet/Catalogue.h"

namespace Facelet {

class CharacterAnimation : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void OnFrame() override;

  // One of a set, each once before any comes again. Gives its length.
  float PlayFrom(const std::string& set);
  void PlayReaction(const std::string& bodyPart);
  void PlayFaceReaction(const FacePart& part);
  void FeelPoke(const FacePart* part);  // none: elsewhere on what is worked on
  void FeelBrush();
  // For who chooses what it does instead.
  bool IsIdle() const { return !current_; }
  std::vector<std::string> ClipsOf(const std::string& set) const;
  void Perform(const std::string& clip);
  // While a part is worked on; empty: lives again. It turns only so far then: the part stays in sight.
  void SetPose(const std::string& clip, float farthestTurn);
  void HoldStill(bool still);  // in its pose
  void Freeze(bool frozen);    // for a photo
  void Watch(const engine::Vector2* position) {
    watches_ = position;
    watched_ = position ? *position : watched_;
  }
  void Spin(float degrees);  // of a frame
  void FaceCamera() { resetRotation_ = true; }

  std::vector<engine::Ref<FacePart>> Face() const;
  void Express(Expression eyes, Expression mouth);

 private:
  float Play(const Animation3D& entry);
  void Grimace(Expression eyes, Expression mouth);
  void Laugh();
  bool Has(std::string_view kind) const;  // "Eye", "Mouth"
  const std::string& Resting() const;
  void RunFace();
  void RunSpin();
  void MoveEyes();
  engine::Ref<Catalogue> catalogue;
  std::vector<engine::Ref<engine::AudioClip>> voices;  // when it gets a mouth
  bool idlesByItself = true;
  engine::Ref<engine::AudioClip> spinSound;
  engine::Ref<engine::SceneObject> head;
  std::vector<engine::Ref<engine::Texture>> lids;
  engine::Ref<engine::Animation> clips_;
  std::vector<const Animation3D*> used_;
  const Animation3D* current_ = nullptr;
  std::string pose_;
  float time_ = 0, untilIdle_ = 4, untilBlink_ = 2, rotateSpeed_ = 0, spun_ = 0, untilSpinSound_ = 0,
        farthestTurn_ = 180;
  bool resetRotation_ = false, isStill_ = false, isFrozen_ = false, whirls_ = false;
  bool wasTouched_ = false;  // until then it points at what can be touched
  bool watches_ = false;
  engine::Vector2 watched_;  // on the screen
};

}  // namespace Facelet

#pragma once
// Plays an act of the doll: its clip on the joints, its looks on the pieces of the face, and its sound once.
#include <string>
#include <vector>

#include "engine/animation/Animation.h"
#include "modules/Facelet/doll/Animation3D.h"

namespace Facelet {

class FaceStampPaint;

class AnimControl : public engine::Component {
 public:
  using Entry = Animation3D::Entry;
  void Fields(engine::FieldVisitor& f) override { f("catalogue", catalogue), f("sounds", sounds); }
  void OnCreate() override;
  void OnFrame() override;

  // Queued: its clip begins when those that play have ended. Its looks and its sound count from now on all
  // the same.
  void Play3D(Entry theAnim, bool queued = false);
  void Play3D(Entry theAnim, ActSounds::Clips sound);  // with another sound than its own
  void Stop();
  float LengthOf(Entry entry) const;
  // "Happy_1", or "HappyReverse_1" for the way back. Eyebrows do as the eyes do, but for a blink.
  void AnimateEyes(const std::string& anim2d);
  void AnimateMouth(const std::string& anim2d);
  engine::Routine AnimateEyesWithDelay(std::string exp, float delay);
  engine::Routine AnimateMouthWithDelay(std::string exp, float delay);
  void Reset2DAnim();
  std::string GetCurrent3DAnimation() const { return currAnim3D_ ? currAnim3D_->anim3D : "none"; }
  bool isPlaying2D() const { return !lastEyeAnim_.empty() || !lastMouthAnim_.empty(); }

  const engine::Ref<Animation3D>& Catalogue() const { return catalogue; }
  engine::Animation& Rig() const { return *anim_; }
  std::vector<engine::Ref<FaceStampPaint>> Face() const;
  bool Has(std::string_view kind) const;  // "Eye", "Mouth"

 private:
  struct Step {
    float time;
    std::string anim2d;
    bool hasPlayed = false;
  };
  static std::vector<Step> Setup2DAnim(const std::vector<FaceStep>& steps);
  void PlaySoundWhenDue(float time);
  engine::Ref<Animation3D> catalogue;
  engine::Ref<ActSounds> sounds;  // none: it acts in silence
  engine::Ref<engine::Animation> anim_;
  Entry currAnim3D_ = nullptr;
  double currAnimStartTime_ = 0;
  std::vector<Step> eyes_, mouth_;
  ActSounds::Clips sound_;
  bool hasPlayedSound_ = false;
  std::string lastMouthAnim_, lastEyeAnim_;
};

}  // namespace Facelet

#pragma once
// For authors: plays a sound asset by itself, without a toy's player, and is gone with its object when it is
// over. In content, where it is heard as soon as its scene begins:
//   Try: {SAEditorTestEffect: {effect: Splash.asset}}
#include "toolkit/registry/MultiBehaviour.h"
#include "toolkit/sound/SABase.h"

namespace Toolkit {

class SAEditorTestEffect : public MultiBehaviour<SAEditorTestEffect> {
 public:
  void Fields(engine::FieldVisitor& f) override { f("effect", effect), f("loop", loop); }
  void OnStart() override {
    if (effect) PlayEffect(effect, loop);
  }
  void OnFrame() override {
    if (source_ && !source_->IsPlaying()) engine::Destroy(&Owner());
  }
  void PlayEffect(const engine::Ref<SABase>& sound, bool loops) {
    source_ = Owner().Add<engine::AudioSource>();
    sound->Configure(*source_, sound->GetRandomClip(), loops, 1, kOwnPitch);
    source_->Play();
  }

 private:
  engine::Ref<SABase> effect;
  bool loop = false;
  engine::Ref<engine::AudioSource> source_;
};

}  // namespace Toolkit

#pragma once
// Dresses the box: a pattern inside, and the colours of its dish and its outside that go with it.
#include <vector>

#include "engine/audio/AudioClip.h"
#include "engine/core/Fields.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Component.h"
#include "modules/Facelet/box/AnimateBox.h"

namespace Facelet {

class AnimateBox;

struct BoxPattern {
  engine::Ref<engine::Sprite> picture;
  engine::Color dish, outside, shade;  // the last one where its walls meet
  void Fields(engine::FieldVisitor& f) {
    f("picture", picture), f("dish", dish), f("outside", outside), f("shade", shade);
  }
};

// Each once before any comes again. The last of a full bag is never the first.
class PatternBag {
 public:
  size_t Draw(size_t count);
  void Refill() { left_.clear(); }

 private:
  std::vector<size_t> left_;
};

class ChangeBackgroundPattern : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  void SwitchToRandomBoxTexture();
  void SwitchToNextBoxTexture();  // does nothing while one comes

 private:
  void SwitchToBoxTexture(size_t index);
  engine::Routine Scroll(size_t index);
  void SetDish(const engine::Color& color);
  void SetSill(const engine::Color& color);
  void SetShade(const engine::Color& color);
  std::vector<BoxPattern> patterns;
  engine::Ref<engine::SceneObject> backdrop, nextBackdrop, dish, sill, shades;
  engine::Ref<AnimateBox> animateBox;
  engine::Ref<engine::AudioClip> sound;
  PatternBag randomBoxTextures_;
  size_t currentBoxPattern_ = 0;
  bool isScrolling_ = false;
};

}  // namespace Facelet

#pragma once
// What a sprite animation shows its frames on. It stands on the same object:
//
//   PictureFrames: {frames: EyeFrames.asset}      pictures one after the other, on a SpriteRenderer
//   MeshAnimator: {animationAsset: Eye.asset}     a flip-book
#include <string>
#include <vector>

#include "engine/render/Renderer.h"
#include "engine/scene/Component.h"
#include "framework/pictures/flipbooks/onelayer/MeshAnimator.h"

namespace Toolkit {

class FrameShow : public engine::Component {
 public:
  virtual void ShowFrame(int frame) = 0;
  int CurrentFrame = 0;
  // What draws it; none when there is none.
  virtual engine::Ref<engine::Renderer> ShownBy() const { return Get<engine::Renderer>(); }
  // That of an object; a flip-book gets one. None when nothing there has frames.
  static engine::Ref<FrameShow> Of(engine::SceneObject& object);
};

// The frames of an atlas, by name and in order.
class AtlasAssetData final : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("FramesKeys", FramesKeys), f("FramesValues", FramesValues);
  }
  std::vector<std::string> FramesKeys;
  std::vector<engine::Ref<engine::Sprite>> FramesValues;
};

class PictureFrames final : public FrameShow {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_Frames", m_Frames); }
  void ShowFrame(int frame) override;

 private:
  engine::Ref<AtlasAssetData> m_Frames;
};

class FlipBookFrames final : public FrameShow {
 public:
  void ShowFrame(int frame) override;
};

}  // namespace Toolkit

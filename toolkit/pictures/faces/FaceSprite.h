#pragma once
// A piece of a face that acts: it plays from one look to another in a few drawn frames, and back.
#include "toolkit/pictures/faces/FacePainter.h"

namespace Pictures {

class FaceSprite {
 public:
  static constexpr int kPixels = 320;
  FaceSprite(engine::Ref<FaceSheet> sheet, const std::string& name, int pixels = kPixels);
  const engine::Ref<engine::Texture>& Picture() const { return picture_; }
  void SetSide(float side);  // of the face: -1 is left, 1 right

  // "Happy_1", or "HappyReverse_1" for the way back. False when it has no such clip: it goes on as it is.
  bool Play(const std::string& expression);
  bool HasClip(const std::string& expression) const;
  bool IsPlaying() const { return frame_ < shares_.size(); }
  void Run(float seconds);

 private:
  void Draw();
  engine::Ref<FaceSheet> sheet_;
  const FacePiece* piece_ = nullptr;
  engine::Ref<engine::Texture> picture_;
  FaceLook from_, to_, shown_;
  std::vector<float> shares_;  // by frame
  size_t frame_ = 0;
  float time_ = 0, side_ = 0;
};

// "Blink_1" becomes "BlinkReverse_1".
std::string ReverseOf(const std::string& expression);

}  // namespace Pictures

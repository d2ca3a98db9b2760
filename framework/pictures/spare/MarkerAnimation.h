/*
 * Holds a marker's track as an asset: the frames, and the rates that turn their number into
 * seconds and pixels into metres. FrameAt hands out copies, so changing one leaves the track
 * alone.
 */
#pragma once
// Where a marker stands in each frame of a flip-book.
#include <string>
#include <vector>

#include "engine/core/Fields.h"
#include "engine/scene/Asset.h"

namespace MirelMesh {

enum class MarkerAnimationFlip { None, Horizontal, Vertical };

struct MarkerAnimationFrame {
  // Off by default, which makes the frame that FrameAt gives beyond the ends an inactive one.
  bool Active = false;
  engine::Vector2 Position;
  float Rotation = 0;  // degrees
  // Skew is in degrees too.
  engine::Vector2 Scale, Skew;
  void Fields(engine::FieldVisitor& f);
  bool IsFlipped() const;
  engine::Vector3 GetEulerAngles() const;
  engine::Quaternion GetRotation() const { return engine::Quaternion::Euler(GetEulerAngles()); }
  bool operator==(const MarkerAnimationFrame&) const = default;
};

class MarkerAnimation : public engine::Asset {
 public:
  void Fields(engine::FieldVisitor& f) override;
  MarkerAnimationFlip Flip = MarkerAnimationFlip::None;
  std::vector<MarkerAnimationFrame> Frames;
  int FramesPerSecond = 0, PixelsPerMeter = 0;
  std::string Version;

  float Duration() const {  // seconds; 0 when it stands still
    // 24 frames at 12 a second last 2 seconds.
    return FramesPerSecond > 0 ? static_cast<float>(Frames.size()) / static_cast<float>(FramesPerSecond) : 0;
  }
  // 100 pixels to the metre give 0.01; an unset rate gives 0 instead of a division by zero.
  float MetersPerPixel() const { return PixelsPerMeter > 0 ? 1 / static_cast<float>(PixelsPerMeter) : 0; }
  MarkerAnimationFrame FrameAt(int index) const;  // an inactive one beyond the ends
  void ResetVersion();
};

}  // namespace MirelMesh

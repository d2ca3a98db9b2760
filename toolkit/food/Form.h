#pragma once
// One rounded form in space, known by the distance of any place from its surface.
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "toolkit/words/Words.h"

namespace Toolkit {

struct Form {
  enum class Kind : uint8_t { kBall, kBox, kTube, kRing } kind = Kind::kBall;
  engine::Vector3 at, size{1, 1, 1}, turn;
  std::vector<engine::Vector3> along;  // where a tube goes, and how wide it is there
  std::vector<float> wide{0.1f};
  float round = 0.05f;  // the edges of boxes and flat tubes
  float flat = 1;       // makes a leaf of a tube
  float top = 1;        // less cuts off a ball above
  float bow = 0;        // bends up the ends
  float blend = 0.08f;  // how softly it joins what stands before it
  bool carves = false;

  static Kind ReadKind(Words& words);
  // Takes a word and its values if it is one of a form's.
  bool Read(const std::string& word, Words& words);
  // To be called when the values above are set.
  void Prepare();
  // The same once more, turned about an axis through the origin.
  Form Turned(const engine::Quaternion& turn) const;

  float Distance(const engine::Vector3& place) const;
  // Never more than the distance, and quickly told.
  float AtLeast(const engine::Vector3& place) const { return (place - middle_).Length() - reach_; }
  const engine::Bounds& Box() const { return box_; }
  // From the form's own space, in which it stands straight at the origin.
  engine::Vector3 Outwards(const engine::Vector3& place) const { return turn_ * place + at; }
  engine::Quaternion Rotation() const { return turn_; }

 private:
  engine::Vector3 Inwards(const engine::Vector3& place) const;
  float BallDistance(engine::Vector3 place) const;
  float BoxDistance(engine::Vector3 place) const;
  float RingDistance(engine::Vector3 place) const;
  float TubeDistance(const engine::Vector3& place) const;
  void SmoothLine();

  engine::Quaternion turn_, back_;
  std::vector<engine::Vector3> line_;  // `along` and `wide` with soft bends
  std::vector<float> radii_;
  engine::Bounds box_;
  engine::Vector3 middle_;
  float reach_ = 0;
};

}  // namespace Toolkit

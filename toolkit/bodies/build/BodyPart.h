#pragma once
// One rounded part of a written figure: how far a place is from its surface, and where a place of it goes
// when the part changes. Distances are below zero inside.
#include <string>
#include <vector>

#include "engine/core/Math.h"
#include "toolkit/words/Words.h"

namespace Toolkit::BodyBuild {

struct BodyPart {
  enum class Form { kBall, kBox, kTube, kRing } form = Form::kBall;
  enum class Kind { kSolid, kCarved, kPainted, kApart } kind = Kind::kSolid;

  // As written. `ReadWords` goes on where another has stopped, so that a shape changes what it names only.
  static BodyPart Read(std::string_view line);
  void ReadWords(Words& words);

  std::string name, bone;
  engine::Color color, stripeColor;
  float stripe = 0, stripeShift = 0, blend = 0.08f, round = 0.05f, soft = 0, flat = 1, top = 1, bow = 0,
        shut = 0, deep = 0, out = 0;
  engine::Vector3 at, size{1, 1, 0}, turn;
  std::vector<engine::Vector3> line;
  std::vector<float> wide{0.1f};
  bool mirror = false, inside = false, same = false, onBody = false, lifted = false;

  // Made ready.
  void Prepare();
  void MeasureReach();  // after it was moved or turned
  void SetTurn(const engine::Quaternion& turn);
  bool flipped = false;  // the left one of a pair: it is worked out on the right side
  bool stamp = false;    // painted from the front, as deep as the body is
  int boneIndex = -1, chain = -1;
  int holder = -1;  // what it is painted inside of
  int melted = -1;  // the first part of the body that it belongs to
  engine::Vector3 partOfHolder, sizeOfHolder;
  engine::Quaternion turned;

  bool IsBody() const { return kind == Kind::kSolid || kind == Kind::kCarved; }
  bool IsPainted() const { return kind == Kind::kPainted; }
  engine::Vector3 Side(const engine::Vector3& p) const {
    return flipped ? engine::Vector3(-p.x, p.y, p.z) : p;
  }
  float Distance(const engine::Vector3& p) const { return DistanceOnSide(Side(p)); }
  // Never more than the distance, and quick.
  float LeastDistance(const engine::Vector3& p) const { return ((p - middle_).Length() - reach_) * 0.9f; }
  bool Striped(const engine::Vector3& p) const;
  engine::Bounds Box() const;
  bool LooksLike(const BodyPart& other) const;
  engine::Vector3 Moved(const engine::Vector3& p, const BodyPart& to) const;
  // In the part's own axes.
  engine::Vector3 Local(const engine::Vector3& p) const { return back_ * (p - at); }

 private:
  struct Spot {
    engine::Vector3 place;
    float radius;
  };
  float DistanceOnSide(const engine::Vector3& p) const;
  engine::Vector3 Straight(engine::Vector3 p) const;  // local, without the bow
  float BallDistance(const engine::Vector3& q) const;
  float BoxDistance(const engine::Vector3& q) const;
  float RingDistance(const engine::Vector3& q) const;
  float TubeDistance(const engine::Vector3& p, float& along) const;
  float CutTop(float distance, float y, float radius) const;
  void MakeCurve();
  void MeasureLinks();
  Spot OnCurve(float along) const;
  // Of a stamp: how far its outline is from `from` in that direction.
  float Outline(const engine::Vector3& from, const engine::Vector3& direction) const;
  engine::Vector3 StampCentre() const;
  engine::Vector3 MovedStamp(const engine::Vector3& q, const BodyPart& to) const;

  engine::Quaternion back_;
  engine::Vector3 front_, middle_;
  float reach_ = 0;
  bool straight_ = true;  // not turned
  std::vector<Spot> curve_;
  // Between two spots of the curve.
  struct Link {
    engine::Vector3 way, middle;
    float length, reach;  // squared; of the ball around it
  };
  std::vector<Link> links_;
};

}  // namespace Toolkit::BodyBuild

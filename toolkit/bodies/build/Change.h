#pragma once
// Where the places of a surface go when a shape changes its parts.
#include <cstdint>
#include <vector>

#include "toolkit/bodies/build/Figure.h"

namespace Toolkit::BodyBuild {

class Change {
 public:
  Change(const BodyParts& from, const BodyParts& to, const std::vector<int>& piece);
  engine::Vector3 Way(const engine::Vector3& p) const;

 private:
  engine::Vector3 WayOfBody(const engine::Vector3& p) const;
  engine::Vector3 WayApart(const engine::Vector3& p) const;
  engine::Vector3 Pushed(const engine::Vector3& p, int except) const;
  bool Changes(int part) const { return changes_[part]; }
  // How far others follow a part that changes: what is pushed must have room, or it would fold.
  static float Reach(const BodyPart& from, const BodyPart& to);
  engine::Vector3 WithPainted(engine::Vector3 unit) const;
  engine::Vector3 Hidden(const engine::Vector3& unit) const;

  const BodyParts &from_, &to_;
  const std::vector<int>& piece_;
  std::vector<uint8_t> changes_;  // each part
  bool any_ = false;
};

}  // namespace Toolkit::BodyBuild

/*
 * Sorts points into a binary tree whose branches alternate between comparing x and y. Points are
 * stored in the leaves only: Add leads one down to its leaf, which splits when it holds too many,
 * and Remove follows the same path and folds a branch back into a leaf when few enough are left.
 * Search looks first on the side where the asked point lies, then on the other if something nearer
 * could be there.
 */
#pragma once
// Points of the ground plane, each with a value: finds the nearest one that a question accepts.
#include <cmath>
#include <limits>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Math.h"

namespace Wildmere {

template <class T>
struct KdPosition {
  engine::Vector2 position;
  T data{};
  bool operator==(const KdPosition& o) const { return position == o.position && data == o.data; }
};

template <class T>
class KdNode {
 public:
  using Vector2 = engine::Vector2;
  KdNode(int axis, int capacity) : axis_(axis), capacity_(capacity) {}
  int Count() const { return count_; }
  bool IsLeaf() const { return !left_; }

  void Add(const KdPosition<T>& point) {
    ++count_;
    if (!IsLeaf()) return Side(point.position).Add(point);
    points_.push_back(point);
    if (static_cast<int>(points_.size()) > capacity_) Split();
  }

  std::optional<T> Remove(Vector2 position) {
    std::optional<T> removed;
    if (IsLeaf()) {
      for (size_t i = 0; i < points_.size() && !removed; ++i)
        if (points_[i].position == position) {
          removed = points_[i].data;
          points_.erase(points_.begin() + static_cast<std::ptrdiff_t>(i));
        }
    } else {
      removed = Side(position).Remove(position);
    }
    if (!removed) return removed;
    // With a capacity of 2, a branch of 3 points becomes a leaf again as soon as one goes.
    if (--count_ <= capacity_ && !IsLeaf()) Merge();
    return removed;
  }

  // Brings `best`, at `distance`, up to date.
  template <class Validator>
  void Search(Vector2 point, const Validator& validator, KdPosition<T>& best, float& distance) const {
    // Empty in a branch. The validator is asked only about points nearer than the best so far, so
    // on a tie the first one found stays.
    for (const KdPosition<T>& stored : points_)
      if (const float away = Distance(stored.position, point); away < distance && validator(point, stored)) {
        distance = away;
        best = stored;
      }
    if (IsLeaf()) return;
    const float beyond = Along(point) - splitValue_;
    (beyond < 0 ? left_ : right_)->Search(point, validator, best, distance);
    // The other side is at least as far away as the dividing line: asked at 4 with the line at 6,
    // a best distance of 1.5 rules it out.
    if (distance >= std::abs(beyond)) (beyond < 0 ? right_ : left_)->Search(point, validator, best, distance);
  }

 private:
  float Along(Vector2 point) const { return axis_ == 0 ? point.x : point.y; }
  KdNode& Side(Vector2 point) { return Along(point) < splitValue_ ? *left_ : *right_; }

  // Points that lie on one spot stay together.
  void Split() {
    float sum = 0;
    bool areApart = false;
    for (const KdPosition<T>& point : points_) {
      sum += Along(point.position);
      areApart |= !(point.position == points_[0].position);
    }
    // Without this, points on one spot would all go to the same side and split without end. Such a
    // leaf may exceed its capacity.
    if (!areApart) return;
    // If the points differ only along the other axis, they all go right, and that child separates
    // them.
    splitValue_ = sum / static_cast<float>(points_.size());
    left_ = std::make_unique<KdNode>(1 - axis_, capacity_);
    right_ = std::make_unique<KdNode>(1 - axis_, capacity_);
    // The children exist by now, so Side works. count_ stays, as these points are already counted
    // here.
    for (const KdPosition<T>& point : std::exchange(points_, {})) Side(point.position).Add(point);
  }
  // The children may be branches themselves, so Give collects from all levels below before they
  // are dropped.
  void Merge() {
    left_->Give(points_);
    right_->Give(points_);
    left_.reset();
    right_.reset();
  }
  void Give(std::vector<KdPosition<T>>& to) const {
    to.insert(to.end(), points_.begin(), points_.end());
    if (IsLeaf()) return;
    left_->Give(to);
    right_->Give(to);
  }

  const int axis_, capacity_;  // 0 compares x, 1 compares y
  int count_ = 0;              // below it, too
  float splitValue_ = 0;       // what lies below it goes left
  std::vector<KdPosition<T>> points_;
  std::unique_ptr<KdNode> left_, right_;
};

template <class T>
class KdTree : public KdNode<T> {
 public:
  static constexpr int NODE_CAPACITY = 2;
  explicit KdTree(int nodeCapacity = NODE_CAPACITY) : KdNode<T>(0, nodeCapacity) {}

  using KdNode<T>::Add;
  void Add(engine::Vector2 position, T data) { Add({position, std::move(data)}); }
  // The first point there; T's default when there is none.
  T Remove(engine::Vector2 position) { return KdNode<T>::Remove(position).value_or(T{}); }
  // Without an accepted one: somewhere, with T's default.
  template <class Validator>
  KdPosition<T> NearestNeighbor(engine::Vector2 point, const Validator& validator) const {
    KdPosition<T> best{{1, 1}};
    // Lets the first accepted point win, and keeps both sides open to the search until there is
    // one.
    float distance = std::numeric_limits<float>::infinity();
    this->Search(point, validator, best, distance);
    return best;
  }
};

}  // namespace Wildmere

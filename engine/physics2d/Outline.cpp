/*
 * Cuts an outline into convex pieces that the solver can hold. ConvexPieces merges close points,
 * turns the outline counter-clockwise and returns it whole if it is small and convex. Otherwise
 * Triangles cuts off ears one by one, Join merges the triangles greedily, and pieces too thin to
 * hold are dropped last. The tests for ears and width rely on the counter-clockwise order.
 */
#include "engine/physics2d/Outline.h"

#include <algorithm>

namespace engine {

namespace {

// What the solver can't hold: points closer than this are one point, thinner triangles are none.
constexpr float kSamePoint = 0.004f, kLeastWidth = 0.003f;
constexpr size_t kMostCorners = 8;

// Above zero for a left turn at b, zero for a straight line: (0, 0), (1, 0), (1, 1) gives 1.
float Turn(Vector2 a, Vector2 b, Vector2 c) { return Cross(b - a, c - b); }

// Measures from the last point kept, not the last one seen, so a long run of tiny steps still
// leaves points. The end is then checked against the start, as the outline is closed.
void DropClosePoints(Outline& outline) {
  Outline kept;
  for (Vector2 p : outline)
    if (kept.empty() || Distance(kept.back(), p) > kSamePoint) kept.push_back(p);
  while (kept.size() > 1 && Distance(kept.back(), kept[0]) <= kSamePoint) kept.pop_back();
  outline = std::move(kept);
}

bool InTriangle(Vector2 p, Vector2 a, Vector2 b, Vector2 c) {
  return Turn(a, b, p) >= 0 && Turn(b, c, p) >= 0 && Turn(c, a, p) >= 0;
}

bool IsEar(const Outline& o, size_t i) {
  size_t n = o.size();
  Vector2 a = o[(i + n - 1) % n], b = o[i], c = o[(i + 1) % n];
  if (Turn(a, b, c) <= 0) return false;
  for (size_t k = 0; k < n; ++k) {
    Vector2 p = o[k];
    bool corner = k == i || k == (i + 1) % n || k == (i + n - 1) % n;
    // Points in the same place as a corner don't block the ear, so an outline that touches itself
    // there can still be cut.
    if (!corner && Distance(p, a) > 0 && Distance(p, b) > 0 && Distance(p, c) > 0 && InTriangle(p, a, b, c))
      return false;
  }
  return true;
}

// The sharpest corner counts as an ear when there is none: the outline then crosses itself.
size_t NextEar(const Outline& o) {
  for (size_t i = 0; i < o.size(); ++i)
    if (IsEar(o, i)) return i;
  // Stays at 0 if no turn beats the start value: the caller gets a corner to cut in any case, and
  // its loop ends.
  size_t best = 0;
  float most = -1;
  for (size_t i = 0, n = o.size(); i < n; ++i)
    if (float turn = Turn(o[(i + n - 1) % n], o[i], o[(i + 1) % n]); turn > most) {
      most = turn;
      best = i;
    }
  return best;
}

bool IsConvex(const Outline& o) {
  for (size_t i = 0, n = o.size(); i < n; ++i)
    if (Turn(o[i], o[(i + 1) % n], o[(i + 2) % n]) < 0) return false;
  return true;
}

// Of a convex piece: the smallest distance between two parallel lines that hold it.
float Width(const Outline& o) {
  // The narrowest pair of lines has one along an edge, so trying each edge is enough. A rectangle
  // of 4 by 1 gives 1, 4, 1, 4, hence 1.
  float width = INFINITY;
  for (size_t i = 0, n = o.size(); i < n; ++i) {
    Vector2 a = o[i], way = (o[(i + 1) % n] - a).Normalized();
    float across = 0;
    for (Vector2 p : o) across = std::max(across, Cross(way, p - a));
    width = std::min(width, across);
  }
  return width;
}

// Enough for the solver's sums, in which long and thin ones get lost.
bool HoldsArea(const Outline& piece) {
  if (piece.size() < 3) return false;
  float length = 0;
  for (Vector2 p : piece) length = std::max(length, Distance(p, piece[0]));
  // The second limit takes over for lengths above 750.
  return Width(piece) >= std::max(kLeastWidth, 4e-6f * length);
}

// Joins b to a along an edge that they share, if that leaves one convex piece.
bool Join(Outline& a, const Outline& b) {
  if (a.size() + b.size() - 2 > kMostCorners) return false;
  for (size_t i = 0; i < a.size(); ++i)
    for (size_t k = 0; k < b.size(); ++k) {
      Vector2 from = a[i], to = a[(i + 1) % a.size()];
      // Both pieces run counter-clockwise, so a shared edge runs backwards in b. Points are
      // compared exactly, which works because Triangles copies them unchanged.
      if (Distance(from, b[(k + 1) % b.size()]) > 0 || Distance(to, b[k]) > 0) continue;
      Outline joined;
      for (size_t n = 1; n <= a.size(); ++n) joined.push_back(a[(i + n) % a.size()]);
      for (size_t n = 2; n < b.size(); ++n) joined.push_back(b[(k + n) % b.size()]);
      if (!IsConvex(joined)) return false;
      a = std::move(joined);
      return true;
    }
  return false;
}

}  // namespace

// Measured from the first point, which keeps the products small for outlines far from the origin.
float SignedArea(const Outline& outline) {
  float twice = 0;
  for (size_t i = 0, n = outline.size(); i < n; ++i)
    twice += Cross(outline[i] - outline[0], outline[(i + 1) % n] - outline[0]);
  return twice / 2;
}

// Each round removes one corner, so n points give n - 2 triangles, and fewer than 3 give none.
std::vector<Outline> Triangles(Outline outline) {
  std::vector<Outline> triangles;
  while (outline.size() >= 3) {
    size_t n = outline.size(), ear = NextEar(outline);
    triangles.push_back({outline[(ear + n - 1) % n], outline[ear], outline[(ear + 1) % n]});
    outline.erase(outline.begin() + ear);
  }
  return triangles;
}

std::vector<Outline> ConvexPieces(Outline outline) {
  DropClosePoints(outline);
  if (outline.size() < 3) return {};
  if (SignedArea(outline) < 0) std::reverse(outline.begin(), outline.end());

  std::vector<Outline> pieces;
  if (outline.size() <= kMostCorners && IsConvex(outline)) {
    if (HoldsArea(outline)) pieces.push_back(std::move(outline));
    return pieces;
  }
  for (Outline& triangle : Triangles(std::move(outline))) {
    bool joined = false;
    // Latest piece first, since ears cut one after the other often lie side by side.
    for (size_t i = pieces.size(); i-- > 0 && !joined;) joined = Join(pieces[i], triangle);
    if (!joined) pieces.push_back(std::move(triangle));
  }
  // Only after joining: moved points would no longer match, and a sliver may have become part of a
  // sound piece. Points that were far apart along the outline can be neighbours in a piece, hence
  // the second merging.
  std::erase_if(pieces, [](Outline& piece) {
    DropClosePoints(piece);
    return !HoldsArea(piece);
  });
  return pieces;
}

}  // namespace engine

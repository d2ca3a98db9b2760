/*
 * Turns a surface that is given by distances into a net of triangles. Grid measures the distances
 * at its points when it is built; Make then puts a place into each cell that the surface crosses
 * and joins the places of the four cells around each crossed edge. Relax evens out a finished net
 * by turns of smoothing and putting the places back onto the surface.
 */
#include "toolkit/nets/Net.h"

#include <algorithm>
#include <cmath>

namespace Toolkit {

using namespace engine;

// Numbers the places anew in the order in which triangles first use them. Each corner must be a
// valid index into places.
void Net::DropUnused() {
  std::vector<int> to(places.size(), -1);
  std::vector<Vector3> used;
  for (Triangle& triangle : triangles) {
    for (int& corner : triangle.corner) {
      if (to[corner] < 0) {
        to[corner] = static_cast<int>(used.size());
        used.push_back(places[corner]);
      }
      corner = to[corner];
    }
  }
  places = std::move(used);
}

EdgeMap TrianglesByEdge(const Net& net) {
  EdgeMap map;
  map.Reserve(net.triangles.size() * 3);
  for (size_t t = 0; t < net.triangles.size(); ++t)
    for (int i = 0; i < 3; ++i)
      map.Add(net.triangles[t].corner[i], net.triangles[t].corner[(i + 1) % 3], static_cast<int>(t));
  return map;
}

namespace {

// Distances on a grid; each cell that the surface crosses gives a place.
class Grid {
 public:
  Grid(const RoundSurface& surface, float cell, bool half) : surface_(surface), half_(half), cell_(cell) {
    Bounds box = surface.Box();
    Vector3 size = box.Size();
    // Where parts are blended, they bulge beyond their own boxes.
    float bulge = surface.Bulge();
    size += Vector3(1, 1, 1) * (bulge * 2);
    low_ = box.Min() - Vector3(1, 1, 1) * (cell_ * 2.5f + bulge);
    if (half) {
      size.x = box.Max().x + bulge;
      // The first cells reach from half a cell below 0 to half a cell above it, so the plane x = 0
      // runs through their middle.
      low_.x = -cell_ / 2;
    }
    for (int axis = 0; axis < 3; ++axis) {
      int needed = CeilToInt((size[axis] + cell_ * 5) / cell_) + 1;
      // Whole blocks and one point more: 10 needed points become 14 / 4 * 4 + 1 = 13.
      count_[axis] = (needed + kBlock) / kBlock * kBlock + 1;
    }
    Measure();
  }

  Net Make() {
    PlaceCorners();
    AddSides();
    net_.DropUnused();
    // The net is moved out, so Make can be called once for a Grid.
    return std::move(net_);
  }

 private:
  static constexpr int kBlock = 4;

  size_t Index(int x, int y, int z) const {
    return (static_cast<size_t>(z) * static_cast<size_t>(count_[1]) + static_cast<size_t>(y)) *
               static_cast<size_t>(count_[0]) +
           static_cast<size_t>(x);
  }
  Vector3 Place(int x, int y, int z) const {
    return low_ + Vector3(static_cast<float>(x), static_cast<float>(y), static_cast<float>(z)) * cell_;
  }
  // Points with fewer than `least` others after them on an axis are left out; with 1, f may read
  // the next point.
  template <class F>
  void ForEach(int from, int step, int least, const F& f) const {
    for (int z = from; z + least < count_[2]; z += step)
      for (int y = from; y + least < count_[1]; y += step)
        for (int x = from; x + least < count_[0]; x += step) f(x, y, z);
  }

  // Blocks that are far from the surface are filled with one value.
  void Measure() {
    distances_.resize(Index(count_[0] - 1, count_[1] - 1, count_[2] - 1) + 1);
    ForEach(0, kBlock, 0, [&](int x, int y, int z) {
      float middle = surface_.Distance(Place(x + kBlock / 2, y + kBlock / 2, z + kBlock / 2));
      // A block's points are at most 3.5 cells from its middle, and the limit is 6.8 cells. So
      // they share its sign, if the function changes no faster than a true distance.
      bool far = std::abs(middle) > cell_ * kBlock * 1.7f;
      for (int c = z; c < std::min(z + kBlock, count_[2]); ++c)
        for (int b = y; b < std::min(y + kBlock, count_[1]); ++b)
          for (int a = x; a < std::min(x + kBlock, count_[0]); ++a)
            distances_[Index(a, b, c)] = far ? middle : surface_.Distance(Place(a, b, c));
    });
  }

  // In the middle of where the surface crosses the cell's edges.
  void PlaceCorners() {
    corners_.assign(distances_.size(), -1);
    ForEach(0, 1, 1, [&](int x, int y, int z) {
      float distance[8];
      int inside = 0;
      for (int i = 0; i < 8; ++i) {
        // The bits of i are the steps in x, y and z: 5 is the point at (1, 0, 1).
        distance[i] = distances_[Index(x + (i & 1), y + (i >> 1 & 1), z + (i >> 2))];
        inside += distance[i] < 0;
      }
      if (inside == 0 || inside == 8) return;
      Vector3 sum;
      int crossings = 0;
      for (int i = 0; i < 8; ++i) {
        for (int axis = 0; axis < 3; ++axis) {
          int other = i | 1 << axis;
          // Going only from a clear bit to a set one visits each of the 12 edges once.
          if (other == i || (distance[i] < 0) == (distance[other] < 0)) continue;
          Vector3 p(static_cast<float>(i & 1), static_cast<float>(i >> 1 & 1), static_cast<float>(i >> 2));
          // Distances of -1 and 3 cross at -1 / (-1 - 3) = 0.25 of the edge. The signs differ, so
          // the divisor isn't 0.
          p[axis] += distance[i] / (distance[i] - distance[other]);
          sum += p;
          ++crossings;
        }
      }
      corners_[Index(x, y, z)] = static_cast<int>(net_.places.size());
      net_.places.push_back(Place(x, y, z) + sum / static_cast<float>(crossings) * cell_);
      if (half_ && x == 0) net_.places.back().x = 0;
    });
  }

  // Two triangles for each edge of the grid that the surface crosses.
  void AddSides() {
    // Starts at 1, because the cells one step back are read too.
    ForEach(1, 1, 1, [&](int x, int y, int z) {
      for (int axis = 0; axis < 3; ++axis) {
        int end[3] = {x, y, z};
        ++end[axis];
        bool starts = distances_[Index(x, y, z)] < 0, ends = distances_[Index(end[0], end[1], end[2])] < 0;
        if (starts == ends) continue;
        auto corner = [&](int across, int along) {
          int cell[3] = {x, y, z};
          cell[(axis + 1) % 3] -= across;
          cell[(axis + 2) % 3] -= along;
          return corners_[Index(cell[0], cell[1], cell[2])];
        };
        // All four cells contain the crossed edge, so each of them has a place and none of these
        // is -1.
        int a = corner(0, 0), b = corner(1, 0), c = corner(1, 1), d = corner(0, 1);
        // Turns the winding round where the surface is crossed the other way, so that all
        // triangles face the same side.
        if (!starts) std::swap(b, d);
        const std::vector<Vector3>& p = net_.places;
        // Splits the four-sided piece along its shorter diagonal.
        bool shorter = (p[a] - p[c]).SqrLength() < (p[b] - p[d]).SqrLength();
        net_.triangles.push_back({{a, b, shorter ? c : d}});
        net_.triangles.push_back({{shorter ? a : b, c, d}});
      }
    });
  }

  const RoundSurface& surface_;
  bool half_;
  float cell_;
  Vector3 low_;
  int count_[3];
  std::vector<float> distances_;
  // For each cell, by its lowest point, the index of its place in net_, or -1 when the surface
  // doesn't cross it.
  std::vector<int> corners_;
  Net net_;
};

}  // namespace

Net NetOfSurface(const RoundSurface& surface, float cell, bool half) {
  return Grid(surface, cell, half).Make();
}

void Relax(Net& net, const RoundSurface& surface, int rounds, bool half) {
  size_t count = net.places.size();
  std::vector<uint8_t> seam(count);
  // Noted before anything moves, as smoothing can shift a place off x = 0.
  for (size_t i = 0; i < count; ++i) seam[i] = half && net.places[i].x == 0;
  // Round 0 only puts the places onto the surface, so 2 rounds smooth twice and do this three
  // times.
  for (int round = 0; round <= rounds; ++round) {
    if (round > 0) {  // towards the middle of the neighbours
      std::vector<Vector3> sum(count);
      std::vector<float> neighbours(count);
      for (const Net::Triangle& t : net.triangles) {
        for (int i = 0; i < 3; ++i) {
          sum[t.corner[i]] += net.places[t.corner[(i + 1) % 3]] + net.places[t.corner[(i + 2) % 3]];
          // A neighbour that shares two triangles with the place counts twice in both the sum and
          // the number, which keeps the mean right.
          neighbours[t.corner[i]] += 2;
        }
      }
      for (size_t i = 0; i < count; ++i)
        if (neighbours[i] > 0) net.places[i] = Lerp(net.places[i], sum[i] / neighbours[i], 0.6f);
    }
    for (size_t i = 0; i < count; ++i) {
      Vector3& place = net.places[i];
      if (seam[i]) place.x = 0;
      place = surface.Onto(place, round == rounds ? 2 : 1);
      // Onto may have moved it off the plane, and the seam has to stay at x = 0.
      if (seam[i]) place.x = 0;
    }
  }
}

}  // namespace Toolkit

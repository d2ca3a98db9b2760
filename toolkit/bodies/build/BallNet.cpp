/*
 * Lays a net over one ball-shaped part: two poles, with rings of evenly spaced places between
 * them, joined by triangles. Its fineness follows from the allowed error.
 */
#include "toolkit/bodies/build/BallNet.h"

#include <algorithm>
#include <cmath>

namespace Toolkit::BodyBuild {

using namespace engine;

Net NetOfBall(const BodyPart& ball, float error) {
  Net net;
  float radius = std::max(ball.size.x, ball.size.y) / 2;
  // Chosen so that a side strays from its circle by about 0.4 of the error. With radius 0.1 and
  // error 0.003 that gives 21, made even: 20 sides and 9 rings.
  int sides = Clamp(CeilToInt(kPi / std::sqrt(2 * error * 0.4f / radius)), 16, 48) & ~1;
  int rings = std::max(7, sides / 2 - 1);
  auto place = [&](float down, float round) {
    Vector3 p(std::sin(down) * std::cos(round) * ball.size.x / 2,
              std::sin(down) * std::sin(round) * ball.size.y / 2, std::cos(down) * ball.size.z / 2);
    p.y += ball.bow * p.x * p.x;
    net.places.push_back(ball.Side(ball.turned * p + ball.at));
  };
  place(0, 0);
  for (int ring = 1; ring <= rings; ++ring) {
    for (int side = 0; side < sides; ++side) {
      // Odd rings are turned by half a side, so the triangles between two rings come out nearly
      // even.
      float turn = static_cast<float>(side) + (ring & 1 ? 0.5f : 0.0f);
      place(kPi * static_cast<float>(ring) / static_cast<float>(rings + 1),
            turn * 2 * kPi / static_cast<float>(sides));
    }
  }
  place(kPi, 0);
  int end = static_cast<int>(net.places.size()) - 1;
  auto triangle = [&](int a, int b, int c) {
    // Swapping two corners reverses the winding, which keeps a flipped ball's triangles facing
    // outwards.
    if (ball.flipped) std::swap(b, c);
    net.triangles.push_back({{a, b, c}});
  };
  for (int side = 0; side < sides; ++side) {
    int next = (side + 1) % sides;
    triangle(0, 1 + side, 1 + next);
    for (int ring = 1; ring < rings; ++ring) {
      int upper = 1 + (ring - 1) * sides, lower = upper + sides;
      bool odd = ring & 1;
      triangle(upper + side, odd ? lower + next : lower + side, upper + next);
      if (odd)
        triangle(upper + side, lower + side, lower + next);
      else
        triangle(upper + next, lower + side, lower + next);
    }
    triangle(end, end - sides + next, end - sides + side);
  }
  return net;
}

}  // namespace Toolkit::BodyBuild

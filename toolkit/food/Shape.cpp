#include "toolkit/food/Shape.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Toolkit {

void Shape::Add(const Form& form) {
  forms_.push_back(form);
  forms_.back().Prepare();
  shrinks_.push_back(0);
}

float Shape::Distance(const Vector3& place) const {
  float distance = 1e9f;
  for (size_t i = 0; i < forms_.size(); ++i) {
    const Form& form = forms_[i];
    distance += shrinks_[i];
    // Both surfaces give way where they meet: the wider, the softer.
    float reach = std::max(form.blend * 1.5f, 1e-5f), before = form.carves ? -distance : distance;
    float least = form.AtLeast(place) * 0.9f;
    if (least > std::max(before + reach, 0.0f)) continue;
    float own = form.Distance(place), near = std::max(reach - std::abs(before - own), 0.0f) / reach;
    distance = std::min(before, own) - near * near * near * reach / 6;
    if (form.carves) distance = -distance;
  }
  return distance + shrinks_.back();
}

Vector3 Shape::Slope(const Vector3& place, float step) const {
  static const Vector3 corners[] = {{1, -1, -1}, {-1, -1, 1}, {-1, 1, -1}, {1, 1, 1}};
  Vector3 sum;
  for (const Vector3& corner : corners) sum += corner * Distance(place + corner * step);
  return sum / (4 * step);
}

Vector3 Shape::Normal(const Vector3& place) const { return Slope(place, 0.012f).Normalized(); }

Vector3 Shape::Onto(Vector3 place, int steps) const {
  for (int i = 0; i < steps; ++i) {
    Vector3 slope = Slope(place, 0.004f);
    float length = std::max(slope.SqrLength(), 0.2f);
    place -= slope * Clamp(Distance(place) / length, -0.05f, 0.05f);
  }
  return place;
}

Bounds Shape::Box() const {
  Bounds box;
  bool first = true;
  for (const Form& form : forms_) {
    if (form.carves) continue;
    if (first)
      box = form.Box();
    else
      box.Encapsulate(form.Box());
    first = false;
  }
  return box;
}

}  // namespace Toolkit

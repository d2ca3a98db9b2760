/*
 * Folds the forms into one distance in the order they were added, so a carved form only cuts into
 * those before it.
 */
#include "toolkit/food/Shape.h"

#include <algorithm>
#include <cmath>

using namespace engine;

namespace Toolkit {

void Shape::Add(const Form& form) {
  forms_.push_back(form);
  forms_.back().Prepare();
  // Keeps one entry more than there are forms; a later Shrink goes into this last one.
  shrinks_.push_back(0);
}

float Shape::Distance(const Vector3& place) const {
  float distance = 1e9f;
  for (size_t i = 0; i < forms_.size(); ++i) {
    const Form& form = forms_[i];
    // Carving turns inside and outside round, melts the form in, and turns them back.
    distance += shrinks_[i];
    // Both surfaces give way where they meet: the wider, the softer.
    float reach = std::max(form.blend * 1.5f, 1e-5f), before = form.carves ? -distance : distance;
    float least = form.AtLeast(place) * 0.9f;
    if (least > std::max(before + reach, 0.0f)) continue;
    float own = form.Distance(place), near = std::max(reach - std::abs(before - own), 0.0f) / reach;
    // With a reach of 0.3 and both distances 0.1, near is 1 and the result 0.1 - 0.05. Beyond the
    // reach the smaller distance stands unchanged.
    distance = std::min(before, own) - near * near * near * reach / 6;
    if (form.carves) distance = -distance;
  }
  return distance + shrinks_.back();
}

float Shape::Bulge() const {
  float bulge = 0;
  for (const Form& form : forms_) bulge = std::max(bulge, form.blend * 0.35f);
  return bulge;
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

#pragma once
// Forms that melt into one body. Carved ones take away from what stands before them.
#include <vector>

#include "toolkit/food/Form.h"

namespace Toolkit {

class Shape {
 public:
  void Add(const Form& form);
  // Takes so much off all round of what was added until now.
  void Shrink(float by) { shrinks_.back() += by; }
  const std::vector<Form>& Forms() const { return forms_; }

  float Distance(const engine::Vector3& place) const;
  engine::Vector3 Normal(const engine::Vector3& place) const;
  // The nearest place of the surface, for one that is near it.
  engine::Vector3 Onto(engine::Vector3 place, int steps = 2) const;
  engine::Bounds Box() const;

 private:
  engine::Vector3 Slope(const engine::Vector3& place, float step) const;
  std::vector<Form> forms_;
  std::vector<float> shrinks_{0};  // before each form, and after the last
};

}  // namespace Toolkit

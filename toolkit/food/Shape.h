#pragma once
// Forms that melt into one body. Carved ones take away from what stands before them.
#include <vector>

#include "toolkit/food/Form.h"
#include "toolkit/nets/RoundSurface.h"

namespace Toolkit {

class Shape final : public RoundSurface {
 public:
  void Add(const Form& form);
  // Takes so much off all round of what was added until now.
  void Shrink(float by) { shrinks_.back() += by; }
  const std::vector<Form>& Forms() const { return forms_; }

  float Distance(const engine::Vector3& place) const override;
  engine::Bounds Box() const override;
  float Bulge() const override;

 private:
  std::vector<Form> forms_;
  std::vector<float> shrinks_{0};  // before each form, and after the last
};

}  // namespace Toolkit

/*
 * Declares a view whose way in and way out are two separate settings, both a fade unless content
 * says otherwise.
 */
#pragma once
// A screen that comes and goes as content says.
#include "engine/core/Fields.h"
#include "framework/mirelstore/View.h"

namespace MirelStore {

enum class TransitionType { None, Fade, Pop, Slide };
// The numbers must follow the order of the enum above: Slide is 3 in both.
inline std::span<const engine::EnumName> EnumNames(TransitionType) {
  static constexpr engine::EnumName names[] = {{"None", 0}, {"Fade", 1}, {"Pop", 2}, {"Slide", 3}};
  return names;
}

class AnimatedView : public View {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Routine Appear(bool animated) override;
  engine::Routine Disappear(bool animated) override;

 private:
  TransitionType m_TransitionInType = TransitionType::Fade, m_TransitionOutType = TransitionType::Fade;
};

}  // namespace MirelStore

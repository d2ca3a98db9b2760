#pragma once
// Fills a text on a canvas from its key when it starts.
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Text;
}

namespace Vorna {

class LocalizeUIText : public engine::Component {
 public:
  enum class CaseModifier : int32_t { Normal, ToUpper, ToLower };
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;

  std::string localizationKey;
  CaseModifier caseModifier = CaseModifier::Normal;
  engine::Ref<engine::Text> textView;         // none: the one of this object
  std::vector<std::string> unlocalizedWords;  // for "{0}", "{1}" ...; they keep their case
};

class CaseModifierExtensions {
 public:
  // After the customs of the device's language.
  static std::string Apply(LocalizeUIText::CaseModifier modifier, const std::string& text);
};

}  // namespace Vorna

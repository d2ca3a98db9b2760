#pragma once
// A text of a canvas in the device's language, or in English.
#include "engine/scene/Component.h"
#include "engine/ui/Text.h"

namespace Jiggum {

class HostUILocalisedText : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnStart() override;
  static std::string Extension(const std::string& identifier);  // "pt-BR" of pt-BR, "fr" of fr-CA

 private:
  engine::Ref<engine::Text> TextField;  // none: that of the same object
  std::string SourceFileBaseName = "LocalisedText/import_error";
};

}  // namespace Jiggum

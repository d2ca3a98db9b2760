#pragma once
// Fills the text of its object from the string tables.
#include "engine/core/Fields.h"
#include "engine/scene/Component.h"
#include "framework/mirellocalization/LocalizedStringReference.h"

namespace MirelStore {

class LocalizedTextComponent : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override {
    f("m_LocalizedStringDefinition", m_LocalizedStringDefinition);
  }
  void OnCreate() override { Repaint(); }
  void Repaint();

 private:
  engine::Ref<MirelLocalization::LocalizedStringDefinition> m_LocalizedStringDefinition;
};

}  // namespace MirelStore

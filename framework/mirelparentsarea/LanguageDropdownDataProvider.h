#pragma once
// Lets a parent choose the language of the whole app. The choice comes before what the device says.
#include "framework/mirelparentsarea/DataProviders.h"

namespace MirelParentsArea {

class LanguageDropdownDataProvider : public engine::Component, public IDropdownDataProvider {
 public:
  void Fields(engine::FieldVisitor& f) override { f("m_DropdownOptionList", m_DropdownOptionList); }
  const std::vector<DropdownOptionData>& Options() const override { return m_DropdownOptionList; }
  // What was chosen; else the first of the device's languages that is on the list; else English.
  std::string SelectedIdentifier() const override;
  void Select(const std::string& identifier) override;

 private:
  std::vector<DropdownOptionData> m_DropdownOptionList;
};

}  // namespace MirelParentsArea

#include "framework/parents/dev/mocks/MockableTypeUtil.h"

namespace MirelStore {

void MockableType::AddProperty(MockableProperty property) {
  std::string name = property.PropertyName();
  m_MockProperties.insert_or_assign(name, std::move(property));
}

MockableProperty* MockableType::GetProperty(const std::string& propertyName) {
  auto found = m_MockProperties.find(propertyName);
  return found == m_MockProperties.end() ? nullptr : &found->second;
}

std::string MockableType::GetPropertyValueName(const std::string& propertyName) {
  const MockableProperty* property = GetProperty(propertyName);
  if (!property) return {};
  std::vector<std::string> names = property->Provider().DefaultValueNames();
  int index = property->SelectedValueIndex();
  return index >= 0 && index < static_cast<int>(names.size()) ? names[static_cast<size_t>(index)] : "";
}

void MockableType::SetPropertyValue(const std::string& propertyName, int valueIndex) {
  if (MockableProperty* property = GetProperty(propertyName)) property->SetSelectedValueIndex(valueIndex);
}
void MockableType::SetPropertyValue(const std::string& propertyName, const std::string& valueName) {
  MockableProperty* property = GetProperty(propertyName);
  int index = property ? property->Provider().GetDefaultValueIndex(valueName) : -1;
  if (index >= 0) property->SetSelectedValueIndex(index);
}

void MockableType::Reset() {
  for (auto& [name, property] : m_MockProperties) property.Reset();
}
void MockableTypeUtil::ResetAll() {
  for (auto& [type, mockable] : s_MockableTypes) mockable.Reset();
}

}  // namespace MirelStore

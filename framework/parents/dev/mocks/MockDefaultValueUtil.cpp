#include "framework/parents/dev/mocks/MockDefaultValueUtil.h"

#include <algorithm>

namespace MirelStore {

std::vector<std::string> DefaultValueProvider::DefaultValueNames() const {
  std::vector<std::string> names;
  for (const Option& option : m_DefaultValues) names.push_back(option.Name);
  return names;
}
std::vector<std::string> DefaultValueProvider::DefaultValueLabels() const {
  std::vector<std::string> labels;
  for (const Option& option : m_DefaultValues)
    labels.push_back(option.Label.empty() ? option.Name : option.Label);
  return labels;
}

void DefaultValueProvider::SetSelectedIndex(int index) {
  if (std::exchange(m_SelectedIndex, index) != index) OnSelectedDefaultValueChangedAction(index);
}

const DefaultValueProvider::Option* DefaultValueProvider::SelectedOption() const {
  bool exists = m_SelectedIndex >= 0 && m_SelectedIndex < static_cast<int>(m_DefaultValues.size());
  return exists ? &m_DefaultValues[static_cast<size_t>(m_SelectedIndex)] : nullptr;
}

int DefaultValueProvider::GetDefaultValueIndex(const std::string& defaultValueName) const {
  auto found = std::find_if(m_DefaultValues.begin(), m_DefaultValues.end(),
                            [&](const Option& option) { return option.Name == defaultValueName; });
  return found == m_DefaultValues.end() ? -1 : static_cast<int>(found - m_DefaultValues.begin());
}

std::shared_ptr<void> DefaultValueProvider::Create(int index) const {
  if (index < 0 || index >= static_cast<int>(m_DefaultValues.size())) return nullptr;
  const Option& option = m_DefaultValues[static_cast<size_t>(index)];
  return option.Create(option.Preset);
}

void MockDefaultValueUtil::ResetAllDefaultValueProviders() {
  for (auto& [type, provider] : s_DefaultValueProviders) provider.Reset();
}

}  // namespace MirelStore

#pragma once
// Ready-made values for trying flows without a server. A type that can be mocked lists its presets, and
// MockDefaultValueUtil makes values of the one that is selected:
//   static std::span<const Preset<MockStoreModel>> Presets();
//   ...
//   MockDefaultValueUtil::SetDefaultValue<MockStoreModel>("NotFirstRun");
//   std::shared_ptr<MockStoreModel> model = MockDefaultValueUtil::Create<MockStoreModel>();
#include <map>
#include <memory>
#include <span>
#include <string>
#include <typeindex>
#include <vector>

#include "engine/core/Event.h"

namespace MirelStore {

template <class T>
struct Preset {
  const char *name, *label;  // without a label it is shown by its name
  std::shared_ptr<T> (*make)();
  bool isPreselected = false;
};

// The presets of one type, and which of them is selected.
class DefaultValueProvider {
 public:
  struct Option {
    std::string Name, Label;
    std::shared_ptr<void> (*Create)(const void* preset);
    const void* Preset;
  };
  DefaultValueProvider(std::type_index type, int defaultIndex)
      : m_Type(type), m_DefaultIndex(defaultIndex), m_SelectedIndex(defaultIndex) {}

  std::type_index Type() const { return m_Type; }
  const std::vector<Option>& DefaultValues() const { return m_DefaultValues; }
  std::vector<std::string> DefaultValueNames() const;
  std::vector<std::string> DefaultValueLabels() const;
  void AddOption(Option option) { m_DefaultValues.push_back(std::move(option)); }

  int DefaultIndex() const { return m_DefaultIndex; }
  void SetDefaultIndex(int index) { m_DefaultIndex = index; }
  int SelectedIndex() const { return m_SelectedIndex; }
  void SetSelectedIndex(int index);
  const Option* SelectedOption() const;
  int GetDefaultValueIndex(const std::string& defaultValueName) const;  // -1: there is none of that name
  std::shared_ptr<void> Create(int index) const;                        // none for an index beside the list
  void Reset() { SetSelectedIndex(m_DefaultIndex); }
  engine::Event<int> OnSelectedDefaultValueChangedAction;

 private:
  std::type_index m_Type;
  std::vector<Option> m_DefaultValues;
  int m_DefaultIndex, m_SelectedIndex;
};

class MockDefaultValueUtil {
 public:
  // None when nothing is selected.
  template <class T>
  static std::shared_ptr<T> Create() {
    const DefaultValueProvider& provider = GetDefaultValueProvider<T>();
    return std::static_pointer_cast<T>(provider.Create(provider.SelectedIndex()));
  }
  template <class T>
  static DefaultValueProvider& GetDefaultValueProvider() {
    auto [found, isNew] = s_DefaultValueProviders.try_emplace(typeid(T), typeid(T), 0);
    if (isNew) Discover<T>(found->second);
    return found->second;
  }
  template <class T>
  static int GetDefaultValueIndex() {
    return GetDefaultValueProvider<T>().SelectedIndex();
  }
  template <class T>
  static void SetDefaultValue(int index) {
    GetDefaultValueProvider<T>().SetSelectedIndex(index);
    OnDefaultValueChanged(typeid(T), index);
  }
  // A name that no preset has changes nothing.
  template <class T>
  static void SetDefaultValue(const std::string& defaultValueName) {
    int index = GetDefaultValueProvider<T>().GetDefaultValueIndex(defaultValueName);
    if (index >= 0) SetDefaultValue<T>(index);
  }
  static void ResetAllDefaultValueProviders();
  static inline engine::Delegate<void(std::type_index, int)> OnDefaultValueChanged;

 private:
  // The last preselected one counts; without any, the first.
  template <class T>
  static void Discover(DefaultValueProvider& provider) {
    if constexpr (requires { T::Presets(); }) {
      for (const Preset<T>& preset : T::Presets()) {
        provider.AddOption({preset.name, preset.label ? preset.label : "", &Make<T>, &preset});
        if (!preset.isPreselected) continue;
        provider.SetDefaultIndex(static_cast<int>(provider.DefaultValues().size()) - 1);
        provider.Reset();
      }
    }
  }
  template <class T>
  static std::shared_ptr<void> Make(const void* preset) {
    return static_cast<const Preset<T>*>(preset)->make();
  }
  static inline std::map<std::type_index, DefaultValueProvider> s_DefaultValueProviders;
};

}  // namespace MirelStore

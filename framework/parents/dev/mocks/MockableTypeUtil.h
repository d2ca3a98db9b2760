#pragma once
// Fills the marked parts of a mock with presets, chosen for each part. A type lists what may be filled:
//   static std::span<const Mockable<MockFlow>> MockableProperties();
#include "framework/parents/dev/mocks/MockDefaultValueUtil.h"

namespace MirelStore {

template <class T>
struct Mockable {
  const char *name, *label;
  DefaultValueProvider& (*provider)();           // of the presets that it is filled from
  void (*assign)(T& target, const void* value);  // one of them
};

class MockableProperty {
 public:
  MockableProperty(std::string name, std::string label, DefaultValueProvider& provider)
      : m_Name(std::move(name)), m_Label(std::move(label)), m_Provider(&provider) {
    Reset();
  }
  const std::string& PropertyName() const { return m_Name; }
  const std::string& PropertyLabel() const { return m_Label.empty() ? m_Name : m_Label; }
  const DefaultValueProvider& Provider() const { return *m_Provider; }
  int SelectedValueIndex() const { return m_SelectedValueIndex; }
  void SetSelectedValueIndex(int index) {
    if (std::exchange(m_SelectedValueIndex, index) != index) OnSelectedValueChangedAction(index);
  }
  void Reset() { SetSelectedValueIndex(m_Provider->SelectedIndex()); }
  engine::Event<int> OnSelectedValueChangedAction;

 private:
  std::string m_Name, m_Label;
  DefaultValueProvider* m_Provider;
  int m_SelectedValueIndex = 0;
};

class MockableType {
 public:
  MockableProperty* GetProperty(const std::string& propertyName);
  std::string GetPropertyValueName(const std::string& propertyName);  // empty: none is chosen
  void SetPropertyValue(const std::string& propertyName, int valueIndex);
  void SetPropertyValue(const std::string& propertyName, const std::string& valueName);
  void AddProperty(MockableProperty property);
  void Reset();

 private:
  std::map<std::string, MockableProperty> m_MockProperties;
};

class MockableTypeUtil {
 public:
  // Read when it is first asked for: its parts begin with what is selected then.
  template <class T>
  static MockableType& GetMockableType() {
    auto found = s_MockableTypes.find(typeid(T));
    return found == s_MockableTypes.end() ? ParseMockableType<T>() : found->second;
  }
  template <class T>
  static MockableType& ParseMockableType() {
    MockableType type;
    for (const Mockable<T>& part : T::MockableProperties())
      type.AddProperty({part.name, part.label, part.provider()});
    return s_MockableTypes.insert_or_assign(typeid(T), std::move(type)).first->second;
  }
  template <class T>
  static void SetMockedPropertyValue(const std::string& propertyName, const std::string& defaultValueName) {
    GetMockableType<T>().SetPropertyValue(propertyName, defaultValueName);
  }
  // A part without presets stays as it is.
  template <class T>
  static void MockValues(T& target) {
    MockableType& type = GetMockableType<T>();
    for (const Mockable<T>& part : T::MockableProperties()) {
      const MockableProperty& property = *type.GetProperty(part.name);
      if (auto value = property.Provider().Create(property.SelectedValueIndex()))
        part.assign(target, value.get());
    }
  }
  static void ResetAll();

 private:
  static inline std::map<std::type_index, MockableType> s_MockableTypes;
};

}  // namespace MirelStore

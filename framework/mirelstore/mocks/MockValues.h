#pragma once
// Ready-made answers for trying flows without a server. A type that can be mocked lists its presets:
//   static std::span<const Preset<MockStoreModel>> Presets();
// Whoever needs one asks MockValues, which gives the one that was selected, or else the type's first choice.
#include <map>
#include <memory>
#include <span>
#include <stdexcept>
#include <string>
#include <typeindex>

namespace MirelStore {

template <class T>
struct Preset {
  const char* label;
  std::shared_ptr<T> (*make)();
  bool isPreselected = false;
};

class MockValues {
 public:
  template <class T>
  static void Select(const std::string& label) {
    Find<T>(label);
    selected_[typeid(T)] = label;
  }
  template <class T>
  static std::shared_ptr<T> Create() {
    auto chosen = selected_.find(typeid(T));
    if (chosen != selected_.end()) return Find<T>(chosen->second).make();
    for (const Preset<T>& preset : T::Presets())
      if (preset.isPreselected) return preset.make();
    return std::make_shared<T>();
  }
  static void Reset() { selected_.clear(); }

 private:
  template <class T>
  static const Preset<T>& Find(const std::string& label) {
    for (const Preset<T>& preset : T::Presets())
      if (preset.label == label) return preset;
    throw std::invalid_argument("There is no preset \"" + label + "\".");
  }
  static inline std::map<std::type_index, std::string> selected_;
};

}  // namespace MirelStore

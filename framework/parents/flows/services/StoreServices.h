#pragma once
// How the store's pieces find each other: one object a type, usually an interface. The facade fills it once.
#include <map>
#include <typeindex>

namespace MirelStore {

class StoreServices {
 public:
  // The first one stays.
  template <class T>
  static void Register(T* service) {
    Register(typeid(T), service);
  }
  // Null, and a warning, when there is none.
  template <class T>
  static T* Get() {
    return static_cast<T*>(Get(typeid(T)));
  }
  // The same without a warning.
  template <class T>
  static T* Find() {
    auto found = services_.find(typeid(T));
    return found == services_.end() ? nullptr : static_cast<T*>(found->second);
  }
  static void Reset() { services_.clear(); }  // a fresh app

 private:
  static void Register(const std::type_info& type, void* service);
  static void* Get(const std::type_info& type);
  static inline std::map<std::type_index, void*> services_;
};

}  // namespace MirelStore

#pragma once
// Opens the store's page of another app, and tells when the user is back from it.
#include <string>

#include "engine/core/Event.h"

namespace MirelInternalStore {

class MirelInternalStoreUtil {
 public:
  // The number and the flag are for stores that sell bundles; here the identifier alone counts.
  static void OpenAppOrBundleInStore(const std::string& appStoreId, const std::string& identifier,
                                     bool isBundle);
  // There is room for one. It stays for later pages.
  static inline engine::Delegate<void()> MirelInternalStoreClosed;
  // Where pages are; the identifier takes the place of {0}.
  static inline std::string StoreAddress = "https://store.example.com/apps/{0}";
  static std::string PageOf(const std::string& identifier);
};

}  // namespace MirelInternalStore

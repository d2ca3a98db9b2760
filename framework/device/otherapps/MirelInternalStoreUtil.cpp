/*
 * Opens another app's store page at an address built from its identifier, and notices the user's
 * return by the app regaining focus. When the address opens, a component on a lasting scene object
 * is armed; the next gain of focus disarms it and calls MirelInternalStoreClosed. If nothing opens
 * the address, an error is logged and nothing is armed.
 */
#include "framework/device/otherapps/MirelInternalStoreUtil.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Application.h"
#include "engine/scene/World.h"

using namespace engine;

namespace MirelInternalStore {

namespace {

// The page lies over the app: it is closed when the app has the focus again.
class StorePage : public Component {
 public:
  static void Opened() {
    static Ref<StorePage> page;
    // One page object serves all openings; it is made at the first and again if the reference has
    // become empty.
    if (!page) {
      Ref<SceneObject> object = SceneObject::Create("InternalStore");
      World::KeepForever(*object);
      page = object->Add<StorePage>();
    }
    page->m_IsOpen = true;
  }
  void OnFocus(bool focused) override {
    if (!focused || !m_IsOpen) return;
    // Cleared before the call, so that a handler that opens another page can arm it again.
    m_IsOpen = false;
    MirelInternalStoreUtil::MirelInternalStoreClosed();
  }

 private:
  bool m_IsOpen = false;
};

}  // namespace

std::string MirelInternalStoreUtil::PageOf(const std::string& identifier) {
  return Format(StoreAddress, identifier);
}

void MirelInternalStoreUtil::OpenAppOrBundleInStore(const std::string&, const std::string& identifier, bool) {
  std::string address = PageOf(identifier);
  if (!Application::OpenAddress(address))
    return Log::Error("Error opening app/bundle in store: nothing opens " + address);
  StorePage::Opened();
}

}  // namespace MirelInternalStore

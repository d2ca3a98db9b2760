/*
 * Both requests for a settings page only write an error to the log, under the store's group, and
 * then return normally.
 */
#include "framework/parents/flows/services/NativeSettingsApp.h"

#include "engine/core/Log.h"
#include "framework/parents/flows/services/StoreContext.h"

using engine::Log;

namespace MirelStore {

// Begins with a space because it is appended to a finished sentence.
static constexpr const char* kNoPages = " This system has no such page.";

void NativeSettingsApp::Open() {
  Log::Error(std::string("Failed to open settings menu on Android.") + kNoPages, StoreContext::Store());
}
void NativeSettingsApp::OpenWifiSettings() {
  Log::Error(std::string("Failed to open Wifi settings menu on Android.") + kNoPages, StoreContext::Store());
}

}  // namespace MirelStore

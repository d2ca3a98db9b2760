#pragma once
// Where the modules' bundles come from: the configuration service, the region look-up, the makers' host and
// the content-delivery service.
#include <string>

#include "tools/host/Host.h"

namespace host {

struct Delivery {
  std::string bundles;         // the folder with their files
  std::string country = "DE";  // where the app is
};
void AddDelivery(Host& host, const Delivery& delivery);

// Writes the content of an app that comes without the modules' bundles. `content` is that of one that has
// them.
void WriteLightContent(const std::string& content, const std::string& lightContent);

}  // namespace host

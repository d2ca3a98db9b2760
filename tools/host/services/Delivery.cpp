/*
 * Serves bundle files from a folder, under a plain path and through a bucket look-up, along with
 * two fixed JSON replies. WriteLightContent makes the matching content: it copies the store but
 * marks the bundles as coming from the web. The two fit together through kFolder, which is both
 * the path in the bundle map and the route.
 */
#include "tools/host/services/Delivery.h"

#include <httplib.h>

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

#include "framework/delivery/bundles/AssetBundleMap.h"
#include "tools/author/PackWriter.h"

namespace host {

using httplib::Request;
using httplib::Response;
using nlohmann::json;

static constexpr const char* kFolder = "modules";

void AddDelivery(Host& host, const Delivery& delivery) {
  auto answer = [](const json& value) {
    // Turned into text once, when the route is added, so later changes to delivery don't show.
    return [text = value.dump()](const Request&, Response& response) {
      response.set_content(text, "application/json");
    };
  };
  host.Get("/config/hab", answer({{"status", 0}, {"hab", {{"host", host.Address()}}}}));
  host.Get("/json/", answer({{"status", "success"}, {"countryCode", delivery.country}}));

  auto send = [folder = delivery.bundles](const std::string& name, Response& response) {
    std::ifstream file(folder + "/" + name, std::ios::binary);
    // The look-up takes its name from a parameter, which may hold a slash; only names directly in
    // the folder are served.
    if (!file || name.find('/') != std::string::npos) return void(response.status = 404);
    std::string bytes(std::filesystem::file_size(folder + "/" + name), '\0');
    file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()));
    response.set_content(bytes, "application/octet-stream");
  };
  std::string prefix = std::string("/") + kFolder + "/";
  host.Get(prefix + "([^/]+)",
           [=](const Request& request, Response& response) { send(request.matches[1], response); });
  host.Get("/client_api/v1/buckets/[^/]+/entry_by_path/content/",
           [=](const Request& request, Response& response) {
             std::string path = request.get_param_value("path");
             // "/modules/abc" loses the 9 characters of the prefix and leaves "abc".
             if (path.starts_with(prefix))
               send(path.substr(prefix.size()), response);
             else
               response.status = 404;
           });
}

void WriteLightContent(const std::string& content, const std::string& lightContent) {
  using namespace MirelCore;
  const std::set web{AssetBundleAdaptorType::HostedAssetBundle, AssetBundleAdaptorType::CloudContentDelivery};
  engine::PackFile store(content + "/store");
  store.Check();
  author::PackWriter light;
  for (const engine::PackEntry& entry : store.Entries()) {
    std::string bytes = store.Read(entry);
    // Only the bundle map is changed; the other entries pass through with the bytes they had.
    if (entry.path == AssetBundleMap::FileName) {
      std::vector<AssetBundleMetadata> bundles = AssetBundleMap::FromJson(bytes).Bundles();
      for (AssetBundleMetadata& bundle : bundles) {
        bundle.AdaptorTypes = web;
        bundle.Path = kFolder;
        bundle.InstallTimeDelivery = false;
      }
      bytes = AssetBundleMap(web, std::move(bundles)).ToJsonString();
    }
    light.Add(entry, bytes, author::PackWriter::Squeeze::kNo);
  }
  // The folder has to exist before the store is written into it; one left from an earlier run is
  // no error.
  std::filesystem::create_directories(lightContent);
  light.Write(lightContent + "/store");
}

}  // namespace host

#pragma once
// Content is named by its place below the content folder: "Hushwick/Scenes/Room.scene". Maps and scenes know
// the same file as "Assets/Content/Hushwick/Scenes/Room.scene"; code may leave out either folder, and the
// ending.
#include <string>
#include <string_view>

#include "engine/core/Text.h"

namespace engine {

struct ContentPath {
  static std::string ToAssetPath(std::string_view path) { return "Assets/Content/" + std::string(path); }
  // Without the leading folders.
  static std::string_view Inside(std::string_view path) {
    for (std::string_view folder : {"Assets/", "Content/"})
      if (path.starts_with(folder)) path.remove_prefix(folder.size());
    return path;
  }
  static std::string_view Ending(std::string_view path) {  // ".scene"; empty when there is none
    size_t dot = path.rfind('.'), slash = path.rfind('/');
    return dot == std::string_view::npos || (slash != std::string_view::npos && dot < slash)
               ? ""
               : path.substr(dot);
  }
  static std::string_view WithoutEnding(std::string_view path) {
    return path.substr(0, path.size() - Ending(path).size());
  }
  static std::string_view Name(std::string_view path) {  // "Room"
    return WithoutEnding(path.substr(path.rfind('/') + 1));
  }
  // What a folder with a bundle.yaml is packed into: "hushwick-scenes" and "hushwick-resources".
  static std::string BundleName(std::string_view folder, bool scenes) {
    return ToLower(folder.substr(folder.rfind('/') + 1)) + (scenes ? "-scenes" : "-resources");
  }
};

}  // namespace engine

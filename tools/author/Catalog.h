#pragma once
// All source files of the content, and what each can be referred to as.
#include <yaml-cpp/yaml.h>

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Hash128.h"
#include "engine/core/Type.h"
#include "tools/author/Problems.h"

namespace author {

struct Source {
  enum class Kind { kScene, kTemplate, kAsset, kPicture, kFile };
  std::string path;        // below the content folder: "Hushwick/Resources/ContentInfo.asset"
  std::string packedPath;  // as the app knows it: "Hushwick/ContentInfo.asset"
  Kind kind = Kind::kFile;
  engine::Hash128 guid;             // of a picture: its sprite's
  std::string bundle;               // the folder that is packed into a file of its own; empty: the store
  YAML::Node text;                  // of scenes, templates and assets
  std::optional<std::string> made;  // what is in a file that the packer makes itself

  engine::Hash128 TextureGuid() const;
  engine::Hash128 MadeGuid() const;  // of what the packer makes for an asset
  static constexpr const char* kStore = "store";
  std::string PackName() const;  // the packed file that it goes into
};

class Catalog {
 public:
  Catalog(std::string folder, Problems& problems);

  // A source that no file holds, written as one would be.
  void AddText(const std::string& path, const std::string& text);
  void AddFile(const std::string& path, std::string bytes, const engine::Hash128& guid);

  const std::string& Folder() const { return folder_; }
  const std::vector<std::unique_ptr<Source>>& Sources() const { return sources_; }
  // Beside the file that refers to it, or else from the content folder. Null when there is none.
  const Source* Find(std::string_view reference, const Source& from) const;
  // Whether a text can only be meant as a file.
  static bool LooksLikeFile(std::string_view text);

  // What a reference to it may be: its class; for a template, the object and the classes of its root's
  // components.
  struct Face {
    const engine::Type* type;  // none: the scene object
    engine::Hash128 guid;
  };
  std::vector<Face> Faces(const Source& source) const;

  // By full name; or by the last word of it, as a class of the module that the source is in, of the toolkit,
  // or of anybody when nobody else has one.
  static const engine::Type* FindClass(const std::string& name, const Source& from);
  // Why FindClass gives none: "There is no component Ghots. Is it Ghost?"
  static std::string MissingClass(const std::string& name, bool component,
                                  std::vector<std::string> otherKeys = {});
  const engine::Type* ClassOf(
      const Source& asset) const;  // of a configuration asset; null when it isn't known

  void ReadText(Source& source) const;  // by its path

  Problems& problems;

 private:
  Source& AddMade(const std::string& path);
  void Scan();
  void Add(const std::string& path);
  std::string folder_;
  std::set<std::string> bundles_;  // the folders that are packed into files of their own
  std::vector<std::unique_ptr<Source>> sources_;
  std::map<std::string, const Source*, std::less<>> byPath_;
};

// A name of the text with its number: "AudioSource 2" is the second AudioSource.
struct NumberedName {
  explicit NumberedName(const std::string& text);
  std::string name;
  int number = 1;
};

}  // namespace author

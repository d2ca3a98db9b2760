/*
 * Walks the content folder once, when a Catalog is made, and gives each file it keeps a kind, a
 * packed path, a guid and a bundle. Scan gathers and sorts the paths, Add classifies them and
 * ReadText parses those that hold YAML; bundles and clashes are settled last, since they need the
 * whole list. AddText and AddFile may put in more sources afterwards. Find, ClassOf and Faces then
 * turn an author's references into sources, classes and guids. Faults in the content go to the
 * shared Problems, and the scan goes on.
 */
#include "tools/author/Catalog.h"

#include <xxhash.h>

#include <algorithm>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <set>

#include "engine/content/AssetKinds.h"
#include "engine/content/ContentPath.h"
#include "engine/core/Text.h"

namespace author {

using namespace engine;
namespace fs = std::filesystem;

namespace {

// Configuration assets whose ending says their class.
const std::map<std::string, const char*, std::less<>> kClassOfEnding = {{".mat", "Material"},
                                                                        {".clip", "AnimationClip"}};
// What lies beside the content and isn't part of it.
const std::set<std::string, std::less<>> kNoContent = {".md", ".yaml", ".py", ".sh"};
// What the sources are turned into.
const std::map<std::string, const char*, std::less<>> kPackedEnding = {{".svg", ".png"}, {".tune", ".ogg"}};

// The canonical form has one byte order on all machines, so a text gives the same guid wherever
// the content is packed.
Hash128 GuidOf(const std::string& text) {
  Hash128 guid;
  XXH128_canonical_t hash;
  XXH128_canonicalFromHash(&hash, XXH3_128bits(text.data(), text.size()));
  std::memcpy(guid.bytes.data(), hash.digest, guid.bytes.size());
  return guid;
}

Source::Kind KindOf(std::string_view ending) {
  if (ending == ".scene") return Source::Kind::kScene;
  if (ending == ".template") return Source::Kind::kTemplate;
  if (ending == ".asset" || kClassOfEnding.contains(ending)) return Source::Kind::kAsset;
  if (ending == ".svg" || ending == ".png" || ending == ".jpg") return Source::Kind::kPicture;
  return Source::Kind::kFile;
}

// The slash in front lets a Resources folder at the very top match and keeps "OldResources/" out.
// It also makes the place found that of "Resources/" in the path itself: 9 in
// "Hushwick/Resources/ContentInfo.asset".
size_t ResourcesFolder(const std::string& path) { return ("/" + path).find("/Resources/"); }

std::string PackedPath(std::string path) {
  // Takes out one Resources folder a round, since they may be nested.
  for (size_t at; (at = ResourcesFolder(path)) != std::string::npos;)
    path.erase(at, std::strlen("Resources/"));
  auto packed = kPackedEnding.find(ContentPath::Ending(path));
  if (packed == kPackedEnding.end()) return path;
  std::string_view name = ContentPath::WithoutEnding(path);  // "Bell.wav.tune" is packed as "Bell.wav"
  // With no known ending under the source's own, the packed one is put on: "Bell.tune" becomes
  // "Bell.ogg".
  return std::string(name) + (AssetKinds::Find(ContentPath::Ending(name)) ? "" : packed->second);
}

// The nearest folder above that is packed into a file of its own. What lies in a folder called Resources is
// always at hand.
std::string BundleOf(const std::string& path, const std::set<std::string>& bundles) {
  if (ResourcesFolder(path) != std::string::npos) return {};
  // "A/B/c.png" tries "A/B", then "A". The path must be relative, so that going up ends in an
  // empty path; the content folder itself is never a bundle.
  for (fs::path above = fs::path(path).parent_path(); !above.empty(); above = above.parent_path())
    if (bundles.contains(above.generic_string())) return above.generic_string();
  return {};
}

}  // namespace

// Both guids follow from the one that the source has at the time of the call, so setting another
// guid later changes them too.
Hash128 Source::TextureGuid() const { return GuidOf(guid.ToText() + " as Texture"); }
Hash128 Source::MadeGuid() const { return GuidOf(guid.ToText() + " as it was made"); }

std::string Source::PackName() const {
  if (bundle.empty()) return kStore;
  return ContentPath::BundleName(bundle, kind == Kind::kScene);
}

Catalog::Catalog(std::string folder, Problems& problems) : problems(problems), folder_(std::move(folder)) {
  Scan();
}

void Catalog::Scan() {
  std::vector<std::string> paths;
  for (const fs::directory_entry& file : fs::recursive_directory_iterator(folder_)) {
    if (!file.is_regular_file()) continue;
    std::string path = fs::relative(file.path(), folder_).generic_string();
    // Noted before the filter below, which drops bundle.yaml itself for its ending.
    if (file.path().filename() == "bundle.yaml")
      bundles_.insert(fs::path(path).parent_path().generic_string());
    std::string name = file.path().filename().string();
    if (!kNoContent.contains(ContentPath::Ending(path)) && name[0] != '.' && name != "CMakeLists.txt")
      paths.push_back(path);
  }
  // A directory is read in no fixed order; sorting keeps sources and problems in the same order on
  // each run.
  std::sort(paths.begin(), paths.end());
  for (const std::string& path : paths) Add(path);
  std::map<Hash128, const Source*> byGuid;
  std::map<std::string, const Source*> byPackedPath;
  // The loop waits until all sources are there, because a clash can only be told from the whole
  // list. Of two that clash, the first stays in the map and the later one is reported.
  for (auto& source : sources_) {
    source->bundle = BundleOf(source->path, bundles_);
    if (auto [other, fresh] = byGuid.emplace(source->guid, source.get()); !fresh)
      problems.Add(source->path, 1, "It has the same guid as " + other->second->path + ".");
    if (auto [other, fresh] = byPackedPath.emplace(source->packedPath, source.get()); !fresh)
      problems.Add(source->path, 0, "It is called like " + other->second->path + " once it is packed.");
  }
}

void Catalog::Add(const std::string& path) {
  auto source = std::make_unique<Source>();
  source->path = path;
  source->packedPath = PackedPath(path);
  source->kind = KindOf(ContentPath::Ending(path));
  // Made from the packed path, so moving a file into a Resources folder beside it keeps the guid,
  // but renaming it doesn't. ReadText may replace it with one that is written down.
  source->guid = GuidOf(source->packedPath);
  // Relies on the order of Kind: scenes, templates and assets come first, and these have text.
  if (source->kind <= Source::Kind::kAsset)
    ReadText(*source);
  else if (!AssetKinds::Find(ContentPath::Ending(source->packedPath)))
    return problems.Add(
        path, 0, "Nothing reads files that end in \"" + std::string(ContentPath::Ending(path)) + "\".");
  // A file that nothing reads has been turned away above, so references don't find it.
  byPath_.emplace(path, source.get());
  sources_.push_back(std::move(source));
}

// Scan is over by now, so the bundle is looked up at once, and guids and packed paths aren't
// compared with the others. The reference stays good when the list grows, since the vector holds
// pointers.
Source& Catalog::AddMade(const std::string& path) {
  auto source = std::make_unique<Source>();
  source->path = path;
  source->packedPath = PackedPath(path);
  source->kind = KindOf(ContentPath::Ending(path));
  source->guid = GuidOf(source->packedPath);
  source->bundle = BundleOf(path, bundles_);
  problems.AddMadeFile(path);
  byPath_.emplace(path, source.get());
  return *sources_.emplace_back(std::move(source));
}

void Catalog::AddText(const std::string& path, const std::string& text) {
  // Unlike ReadText, this lets the exception for a text that isn't YAML through to the caller.
  AddMade(path).text = YAML::Load(text);
}

void Catalog::AddFile(const std::string& path, std::string bytes, const Hash128& guid) {
  Source& file = AddMade(path);
  file.made = std::move(bytes);
  file.guid = guid;
}

void Catalog::ReadText(Source& source) const {
  try {
    source.text = YAML::LoadFile(folder_ + "/" + source.path);
  } catch (const YAML::Exception& e) {
    // yaml-cpp counts lines from 0. A file that can't be opened has the line -1, which becomes 0
    // here.
    problems.Add(source.path, e.mark.line + 1, "The text can't be read: " + e.msg + ".");
  }
  // An empty file, or one that couldn't be read, goes on as an empty map, so that lookups by key
  // still work.
  if (source.text.IsNull()) source.text = YAML::Node(YAML::NodeType::Map);
  if (!source.text.IsMap()) {
    problems.Add(source.path, 1, "It must begin with a line like \"class: Ghost\".");
    source.text = YAML::Node(YAML::NodeType::Map);
  }
  // As const, the lookup leaves the map alone; the other operator would prepare an entry for a
  // missing key.
  if (const YAML::Node guid = std::as_const(source.text)["guid"]) {
    source.guid = Hash128::Parse(guid.Scalar());
    if (source.guid.Empty())
      problems.Add(source.path, guid.Mark().line + 1, "A guid has 32 hexadecimal digits.");
  }
}

bool Catalog::LooksLikeFile(std::string_view text) {
  // The ending alone decides, whether there is such a file or not.
  std::string_view ending = ContentPath::Ending(text);
  return KindOf(ending) != Source::Kind::kFile || kPackedEnding.contains(ending) || AssetKinds::Find(ending);
}

const Source* Catalog::Find(std::string_view reference, const Source& from) const {
  // The lookup goes by source paths, not packed ones, after "../" is resolved: "../Bell.tune" in
  // "A/B/x.scene" finds "A/Bell.tune".
  fs::path beside = reference.starts_with('/') ? fs::path(reference.substr(1))
                                               : fs::path(from.path).parent_path() / reference;
  for (const fs::path& path : {beside, fs::path(reference)})
    if (auto found = byPath_.find(path.lexically_normal().generic_string()); found != byPath_.end())
      return found->second;
  return nullptr;
}

const Type* Catalog::FindClass(const std::string& name, const Source& from) {
  // The module is the topmost folder: "Ghost" in "Hushwick/Attic.scene" is tried as
  // "Hushwick.Ghost", then "Toolkit.Ghost", then as it stands.
  std::string module = from.path.substr(0, from.path.find('/'));
  if (const Type* own = Types::Find(module + "." + name)) return own;
  if (const Type* shared = Types::Find("Toolkit." + name)) return shared;
  return Types::Find(name);
}

std::string Catalog::MissingClass(const std::string& name, bool component,
                                  std::vector<std::string> otherKeys) {
  std::vector<std::string> same;
  for (const Type* type : Types::All()) {
    if (!type->make || type->component != component) continue;
    const std::string known = ClassName(*type->info);
    if (known == name) same.push_back(type->name);
    // Suggestions are spelled the way the author wrote: whole names only when there is a dot.
    otherKeys.push_back(name.find('.') == std::string::npos ? known : type->name);
  }
  if (same.size() > 1)
    return "Several classes are called " + name + ": " + Join(same, ", ") + ". Write the whole name.";
  return std::string("There is no ") + (component ? "component " : "asset class ") + name + "." +
         Suggest(name, otherKeys);
}

const Type* Catalog::ClassOf(const Source& asset) const {
  const Source* at = &asset;
  // A chain of bases without a circle can't be longer than the list of sources, so the count ends
  // a circle, and the class is then unknown.
  for (size_t depth = 0; at && depth < sources_.size(); ++depth) {
    if (auto known = kClassOfEnding.find(ContentPath::Ending(at->path)); known != kClassOfEnding.end())
      return Types::Find(known->second);
    const YAML::Node& text = at->text;
    // Looked up from the file that says it, which may be a base in another module than the asset.
    if (text["class"]) return FindClass(text["class"].Scalar(), *at);
    at = text["base"] ? Find(text["base"].Scalar(), *at) : nullptr;
  }
  return nullptr;
}

std::vector<Catalog::Face> Catalog::Faces(const Source& source) const {
  switch (source.kind) {
    case Source::Kind::kScene:
      return {};
    case Source::Kind::kAsset:
      if (const Type* type = ClassOf(source)) return {{type, source.guid}};
      return {};
    case Source::Kind::kPicture:
      // The order counts, as FieldCompiler takes the first face that fits: a picture is its sprite
      // before it is its texture.
      return {{Types::Find("Sprite"), source.guid}, {AssetKinds::Find(".png")->type, source.TextureGuid()}};
    case Source::Kind::kFile:
      return {{AssetKinds::Find(ContentPath::Ending(source.packedPath))->type, source.guid}};
    case Source::Kind::kTemplate:
      break;
  }
  std::vector<Face> faces{{nullptr, source.guid}};
  const Source* at = &source;
  for (size_t depth = 0; at && depth < sources_.size(); ++depth) {
    // Each level puts its components right after the object, pushing the earlier ones back: a
    // template with Ghost on a base with AudioSource gives object, AudioSource, Ghost. All carry
    // the guid of the template asked for, not the base's. Keys that name no component are passed
    // over.
    size_t first = 1;  // the base's components come first
    for (const auto& part : at->text)
      if (const Type* type = FindClass(NumberedName(part.first.Scalar()).name, *at); type && type->component)
        faces.insert(faces.begin() + static_cast<long>(first++), {type, source.guid});
    const YAML::Node base = std::as_const(at->text)["base"];
    at = base ? Find(base.Scalar(), *at) : nullptr;
  }
  return faces;
}

NumberedName::NumberedName(const std::string& text) : name(text) {
  size_t space = text.rfind(' ');
  int64_t value;
  // Without a number of at least 1 after the last space, the whole text stays the name: "Ghost 0"
  // is called just that, with number 1.
  if (space == std::string::npos || !ParseInt(text.substr(space + 1), value) || value < 1) return;
  name = text.substr(0, space);
  number = static_cast<int>(value);
}

}  // namespace author

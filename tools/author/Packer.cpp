/*
 * Builds the pack files from the content folder, in stages that need this order. PackContent
 * hashes its input and returns early when nothing changed, fills the catalog, converts pictures
 * and plain files, and lets a Packer turn the sources into entries of its packs. Assets that are
 * slow to make are set aside in that pass, made together and added at its end. Faults gather in
 * one Problems object; the new packs are written beside the output and replace the old ones only
 * while it is empty.
 */
#include "tools/author/Packer.h"

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <set>

#include "engine/content/ObjectReader.h"
#include "engine/content/Premade.h"
#include "engine/core/Text.h"
#include "engine/render/Shader.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Asset.h"
#include "engine/scene/World.h"
#include "tools/author/AssetCompiler.h"
#include "tools/author/Converter.h"
#include "tools/author/EntryWriter.h"
#include "tools/author/LoadCheck.h"
#include "tools/author/PackWriter.h"
#include "tools/author/Probes.h"
#include "tools/author/TreeCompiler.h"
#include "tools/author/WholeFile.h"

namespace author {

using namespace engine;
namespace fs = std::filesystem;

namespace {

// An asset whose made part is still to come. `fields` is kept because the entry is written once
// that part can be referred to, and `maker` holds the object that the queued job reaches through a
// plain pointer.
struct PremadeAsset {
  const Source* source;
  std::shared_ptr<OwnAsset> fields;
  Ref<Asset> maker;
};

class Packer {
 public:
  // `makers` makes what assets ask for.
  Packer(const Catalog& catalog, const AllPictureSettings& pictures, const Converter& converter,
         Converter& makers, std::string outFolder)
      : catalog_(catalog),
        pictures_(pictures),
        converter_(converter),
        makers_(makers),
        trees_(catalog),
        out_(std::move(outFolder)) {}

  // The loop queues the jobs, so it must be through before Run(); AddMade() takes their results,
  // so it comes after.
  void Compile() {
    for (const auto& source : catalog_.Sources()) Compile(*source);
    makers_.Run();
    for (const PremadeAsset& premade : premade_) AddMade(premade);
  }
  // Gives the names of the files.
  std::vector<std::string> Write(const PackAdditions& additions) {
    // Bundles are written before the store, because storeFiles gets their names and may read them
    // from the folder.
    std::vector<std::string> bundles;
    for (auto& [name, pack] : packs_) {
      if (name == Source::kStore) continue;
      pack.Write(out_ + "/" + name);
      bundles.push_back(name);
    }
    PackWriter& store = packs_[Source::kStore];
    if (additions.storeFiles)
      for (const auto& [path, bytes] : additions.storeFiles(out_, bundles))
        store.Add({HashOf(path), path, PackEntry::Kind::kFile}, bytes);
    store.Write(out_ + "/" + Source::kStore);
    bundles.push_back(Source::kStore);
    return bundles;
  }

 private:
  void Compile(const Source& source) {
    if (!source.bundle.empty()) packs_[ContentPath::BundleName(source.bundle, false)];  // even if it's empty
    switch (source.kind) {
      case Source::Kind::kScene:
        return Add(source, PackEntry::Kind::kScene, EntryWriter::Write(*trees_.Compile(source)));
      case Source::Kind::kTemplate:
        return Add(source, PackEntry::Kind::kTemplate, EntryWriter::Write(*trees_.Compile(source)));
      case Source::Kind::kAsset:
        // A true from IsPremade() means that the asset is queued and AddMade() will add it; adding
        // it here as well would give it two entries.
        if (auto asset = CompileAsset(catalog_, source); asset && !IsPremade(source, asset))
          Add(source, PackEntry::Kind::kAsset, EntryWriter::Write(asset));
        return;
      case Source::Kind::kPicture:
        return AddPicture(source);
      case Source::Kind::kFile:
        return PackOf(source).Add(
            {source.guid, source.packedPath, PackEntry::Kind::kFile}, converter_.Of(source).bytes,
            source.packedPath.ends_with(".ogg") ? PackWriter::Squeeze::kNo : PackWriter::Squeeze::kYes);
    }
  }

  PackWriter& PackOf(const Source& source) { return packs_[source.PackName()]; }

  void Add(const Source& source, PackEntry::Kind kind, const EntryWriter::Entry& entry) {
    PackOf(source).Add({source.guid, source.packedPath, kind, 0, 0, 0, entry.needs}, entry.bytes);
  }

  // What takes long to make is made beside others, once all texts are read.
  bool IsPremade(const Source& source, const std::shared_ptr<OwnAsset>& asset) {
    if (!dynamic_cast<Premade*>(&Probes::Of(asset->type))) return false;
    // Make() needs a live object, so the asset is written out and read back with its fields filled
    // in. The lambda answers null for every guid, so references to other content are none while it
    // works.
    std::string bytes = EntryWriter::Write(asset).bytes;
    ObjectReader reader(bytes, [](const Hash128&) -> Object* { return nullptr; });
    reader.Make(true);
    reader.Fill();
    premade_.push_back({&source, asset, reader.MainAsset()});
    auto maker = dynamic_cast<Premade*>(reader.MainAsset().Get());
    // The text that goes with the job holds the asset's bytes and the maker's version, so it
    // changes whenever one of these does.
    makers_.Ask(source, bytes + "small" + std::to_string(maker->MakerVersion()),
                [maker] { return maker->Make(); });
    return true;
  }

  // The made part becomes a file entry of its own under MadeGuid(), and the asset gets a field
  // m_Made that refers to it. That field is added after IsPremade() has taken the bytes, so it
  // isn't part of the job's text.
  void AddMade(const PremadeAsset& premade) {
    const Source& source = *premade.source;
    PackOf(source).Add({source.MadeGuid(), source.packedPath + ".bytes", PackEntry::Kind::kFile},
                       makers_.Of(source).bytes);
    Value made;
    made.code = ValueCode::kAsset;
    made.guid = source.MadeGuid();
    premade.fields->fields.fields.emplace_back("m_Made", made);
    Add(source, PackEntry::Kind::kAsset, EntryWriter::Write(premade.fields));
  }

  // One picture gives two entries with the same path: the pixels as a file under TextureGuid(),
  // and under the source's own guid a sprite asset that refers to them.
  void AddPicture(const Source& source) {
    PackWriter& pack = PackOf(source);
    const Converter::Result& picture = converter_.Of(source);
    pack.Add({source.TextureGuid(), source.packedPath, PackEntry::Kind::kFile}, picture.bytes,
             PackWriter::Squeeze::kNo);
    const PictureSettings& settings = pictures_.Of(source);
    Value texture, pixelsPerUnit, pivot, border;
    texture.code = ValueCode::kAsset;
    texture.guid = source.TextureGuid();
    pixelsPerUnit.code = ValueCode::kFloat;
    // Settings are in units of the drawing, the sprite's values in pixels. With 100 units to a
    // world unit and a scale of 2 this gives 200 pixels, so a sharper drawing keeps its size in
    // the world; a border of 64 becomes 128.
    pixelsPerUnit.real = settings.unitsPerUnit * picture.scale;
    pivot.code = ValueCode::kFloats2;
    pivot.floats = {settings.pivot.x, settings.pivot.y};
    const Vector4& units = settings.border;
    border.code = ValueCode::kFloats4;
    border.floats = {units.x * picture.scale, units.y * picture.scale, units.z * picture.scale,
                     units.w * picture.scale};
    auto sprite = std::make_shared<OwnAsset>(OwnAsset{&TypeOf<Sprite>(), {}});
    sprite->fields.fields = {
        {"m_Texture", texture}, {"m_Pivot", pivot}, {"m_PixelsPerUnit", pixelsPerUnit}, {"m_Border", border}};
    Add(source, PackEntry::Kind::kAsset, EntryWriter::Write(sprite));
  }

  const Catalog& catalog_;
  const AllPictureSettings& pictures_;
  const Converter& converter_;
  Converter& makers_;
  std::vector<PremadeAsset> premade_;
  TreeCompiler trees_;
  std::string out_;
  std::map<std::string, PackWriter> packs_;
};

// Materials are checked against the shaders that they name.
std::vector<Ref<Shader>> ReadShaders(const Catalog& catalog) {
  std::vector<Ref<Shader>> all;
  for (const auto& source : catalog.Sources()) {
    if (!source->path.ends_with(".shader")) continue;
    try {
      for (const Ref<Shader>& shader :
           Shader::Read(ReadWholeFile(catalog.Folder() + "/" + source->path), source->path))
        all.push_back(shader);
    } catch (const std::runtime_error& e) {
      catalog.problems.Add(source->path, 0, e.what());
    }
  }
  return all;
}

// Where "plants/3/weight" stands in the text; 0 when it doesn't.
int LineOf(const YAML::Node& text, const std::string& place) {
  // Steps down from the root: "plants/3/weight" takes the key plants, item 3 of the list there and
  // its key weight. YAML marks count lines from 0, hence the 1 that is added.
  YAML::Node at = text;
  for (const std::string& step : Split(place, '/')) {
    int64_t index;
    const bool isItem = ParseInt(step, index);
    if (isItem && !at.IsSequence()) continue;  // a list of one needs no brackets
    if (!isItem && !at.IsMap()) return 0;
    // Asked through a const node, as the other operator[] may add a missing key to the source's
    // tree.
    const YAML::Node next = isItem ? std::as_const(at)[index] : std::as_const(at)[step];
    if (!next) return 0;
    // Assigning would overwrite the node that `at` stands for; reset() only points it elsewhere.
    at.reset(next);
  }
  return at.Mark().line + 1;
}

// What the app would complain about, as faults of the sources.
void CheckFiles(const std::string& folder, std::vector<std::string> names, const Catalog& catalog) {
  for (std::string& name : names) name = folder + "/" + name;
  for (const auto& [path, text] : LoadCheck::Run(names)) {
    auto source = std::find_if(catalog.Sources().begin(), catalog.Sources().end(),
                               [&, &path = path](const auto& one) { return one->packedPath == path; });
    if (source == catalog.Sources().end()) {
      catalog.problems.Add(path, 0, text);
      continue;
    }
    // "plants/3/weight: too heavy" is split at the colon. If the part before it leads nowhere in
    // the source, LineOf() gives 0 and the text is kept whole.
    const size_t place = text.find(": ");  // a class may say where
    const int line = place == text.npos ? 0 : LineOf((*source)->text, text.substr(0, place));
    catalog.problems.Add((*source)->path, line, line ? text.substr(place + 2) : text);
  }
}

// Puts the new files in the place of the old ones. Those of bundles that are no more go.
void Replace(const std::string& folder, const std::string& from, const std::vector<std::string>& names) {
  // The new files go in first and are passed over below by name. Of the rest, only those that
  // begin with the pack magic are removed, so other files in the folder stay.
  for (const std::string& name : names) fs::rename(from + "/" + name, folder + "/" + name);
  for (const fs::directory_entry& file : fs::directory_iterator(folder)) {
    if (!file.is_regular_file() || std::count(names.begin(), names.end(), file.path().filename())) continue;
    if (ReadWholeFile(file.path()).starts_with(std::string_view(PackFile::kMagic, sizeof(PackFile::kMagic))))
      fs::remove(file.path());
  }
}

// One for all checkouts of the project, with what was converted in the last weeks.
std::string ConvertedFiles() {
  const char* folder = std::getenv("XDG_CACHE_HOME");
  const char* home = std::getenv("HOME");
  fs::path cache = folder ? fs::path(folder) : fs::path(home ? home : "/tmp") / ".cache";
  cache /= "vornalet-content";
  fs::create_directories(cache);
  constexpr auto kKept = std::chrono::hours(24 * 30);
  std::error_code gone;  // another build may clear up, too
  for (const fs::directory_entry& file : fs::directory_iterator(cache))
    if (fs::file_time_type::clock::now() - file.last_write_time(gone) > kKept && !gone)
      fs::remove(file, gone);
  return cache;
}

}  // namespace

// Of everything that has a say in what comes out: the sources and this program.
static std::string HashOfInput(const std::string& folder) {
  // The set sorts the paths, so the hash doesn't depend on the order in which the folder is
  // listed. The link leads to the running program, so a rebuilt tool packs again.
  std::set<std::string> files{"/proc/self/exe"};
  for (const fs::directory_entry& file : fs::recursive_directory_iterator(folder))
    if (file.is_regular_file()) files.insert(file.path());
  std::string hashes;
  for (const std::string& file : files) hashes += file + HashOf(ReadWholeFile(fs::canonical(file))).ToText();
  return HashOf(hashes).ToText();
}

std::vector<std::string> PackContent(const std::string& contentFolder, const std::string& outFolder,
                                     const PackAdditions& additions) {
  std::string cache = outFolder + "-cache", record = cache + "/packed", input = HashOfInput(contentFolder);
  if (fs::exists(record)) {
    // The first line is the hash of the input, the others name the files. If one of these was
    // deleted from the output, everything is packed again.
    std::vector<std::string> before = Split(ReadWholeFile(record), '\n');
    auto there = [&](const std::string& name) { return fs::exists(outFolder + "/" + name); };
    if (before[0] == input && std::all_of(before.begin() + 1, before.end(), there)) return {};
  }
  Problems problems;
  Catalog catalog(contentFolder, problems);
  // Additions come before the steps below, since the picture settings, the converter and the
  // packer work from what Sources() gives at that time.
  for (const auto& add : additions.files) add(catalog);
  for (const auto& make : additions.sources)
    for (const auto& [path, text] : make(catalog)) catalog.AddText(path, text);
  AllPictureSettings pictures(catalog);
  Converter converter(catalog, pictures, ConvertedFiles());
  // This leans on the order of the kinds: pictures and plain files, whose bytes the Packer takes
  // from the converter, must not come before kPicture.
  for (const auto& source : catalog.Sources())
    if (source->kind >= Source::Kind::kPicture) converter.Ask(*source);
  converter.Run();
  std::string fresh = cache + "/new";
  fs::create_directories(fresh);
  fs::create_directories(outFolder);
  // Not read again, but it holds the shaders while materials are compiled.
  std::vector<Ref<Shader>> shaders = ReadShaders(catalog);
  // A second converter, as the first has already run and the packer finds jobs of its own.
  Converter makers(catalog, pictures, ConvertedFiles());
  Packer packer(catalog, pictures, converter, makers, fresh);
  packer.Compile();
  if (problems.Empty()) {
    std::vector<std::string> names = packer.Write(additions);
    CheckFiles(fresh, names, catalog);
    if (problems.Empty()) {
      Replace(outFolder, fresh, names);
      WriteWholeFile(record, input + "\n" + Join(names, "\n"));
    }
  }
  World::RunDestructions();
  return problems.Lines();
}

}  // namespace author

/*
 * Compiles one asset from its text, writes it to bytes in memory and reads these back as a live
 * object, with the faults thrown together as one text.
 */
#include "tools/author/ReadAsset.h"

#include <stdexcept>

#include "engine/content/ObjectReader.h"
#include "engine/core/Text.h"
#include "tools/author/AssetCompiler.h"
#include "tools/author/EntryWriter.h"

namespace author {

using namespace engine;

Ref<Asset> ReadAsset(const std::string& folder, const std::string& path) {
  Problems problems;
  Catalog catalog(folder, problems);
  Source from;
  const Source* source = catalog.Find(path, from);
  if (!source) throw std::runtime_error("There is no " + folder + "/" + path + ".");
  std::shared_ptr<OwnAsset> asset = CompileAsset(catalog, *source);
  if (!problems.Empty() || !asset) throw std::runtime_error(Join(problems.Lines(), "\n"));
  std::string bytes = EntryWriter::Write(asset).bytes;
  // Other content isn't loaded, so references are answered with null. Make() has to come before
  // Fill(), which needs the objects.
  ObjectReader reader(bytes, [](const Hash128&) -> Object* { return nullptr; });
  reader.Make(false);
  reader.Fill();
  return reader.MainAsset();
}

}  // namespace author

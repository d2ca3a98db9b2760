/*
 * Turns each Texts.yaml below the content folder into one binary .bytes file in the catalog.
 * AddTextTables finds the lists, and TableOf reads the tables they name and writes them out. A
 * YAML error becomes a problem, and the search goes on with the next folder.
 */
#include "tools/pack/TextTables.h"

#include <filesystem>
#include <map>

#include "engine/content/ByteWriter.h"

namespace fs = std::filesystem;
using engine::ByteWriter;

namespace {

using Texts = std::map<std::string, std::string>;

Texts ReadStringTable(const std::string& file) {
  Texts texts;
  // Only the first of an entry's values is read, and a repeated key keeps its last text.
  for (const YAML::Node& entry : YAML::LoadFile(file)["localizedStrings"])
    texts[entry["key"].as<std::string>()] = entry["values"][0].as<std::string>();
  return texts;
}

Texts ReadLatinNames(const std::string& file) {
  Texts texts;
  for (const YAML::Node& plant : YAML::LoadFile(file)["plants"])
    texts[plant["name"].as<std::string>()] = plant["latinName"].as<std::string>();
  return texts;
}

// Layout: the number of languages, then for each its name, its number of texts, and the pairs of
// key and text. The maps are sorted, so the order doesn't depend on the YAML's.
std::string TableOf(const fs::path& folder, const YAML::Node& wanted) {
  std::map<std::string, Texts> all;
  // A language named under two tables takes the later one whole; they aren't merged.
  for (const auto& table : wanted["languages"])
    for (const YAML::Node& language : table.second)
      all[language.as<std::string>()] = ReadStringTable(folder / table.first.as<std::string>());
  if (wanted["latin"]) all["latin"] = ReadLatinNames(folder / wanted["latin"].as<std::string>());
  ByteWriter out;
  out.Raw(static_cast<int32_t>(all.size()));
  for (const auto& [language, texts] : all) {
    out.Text(language);
    out.Raw(static_cast<int32_t>(texts.size()));
    for (const auto& [key, text] : texts) {
      out.Text(key);
      out.Text(text);
    }
  }
  return out.bytes;
}

}  // namespace

void AddTextTables(author::Catalog& catalog) {
  for (const fs::directory_entry& file : fs::recursive_directory_iterator(catalog.Folder())) {
    if (file.path().filename() != "Texts.yaml") continue;
    const std::string path = fs::relative(file.path(), catalog.Folder()).generic_string();
    try {
      const YAML::Node wanted = YAML::LoadFile(file.path());
      const auto guid = engine::Hash128::Parse(wanted["guid"].as<std::string>());
      catalog.AddFile(path.substr(0, path.rfind('.')) + ".bytes", TableOf(file.path().parent_path(), wanted),
                      guid);
    } catch (const YAML::Exception& e) {
      catalog.problems.Add(path, e.mark.line + 1, "Its texts can't be read: " + e.msg + ".");
    }
  }
}

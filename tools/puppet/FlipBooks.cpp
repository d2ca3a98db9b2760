/*
 * Expands the modules' short lists of flip-books into the texts of assets. ListFlipBooks makes a
 * Lister for each direct subfolder that has a list; List pairs every puppet of a group with every
 * motion of that group, Add turns the motion's words into fields, and Put names and stores the
 * text.
 */
#include "tools/puppet/FlipBooks.h"

#include <yaml-cpp/yaml.h>

#include <filesystem>

#include "engine/core/Text.h"
#include "tools/author/Catalog.h"

namespace fs = std::filesystem;
using Files = author::PackAdditions::Files;

namespace {

// One module's. "Walk left face" is the motion Walk, mirrored, with its faces in flip-books of their own.
class Lister {
 public:
  Lister(const author::Catalog& catalog, std::string module)
      : catalog_(catalog), module_(std::move(module)), path_(module_ + "/puppets/FlipBooks.yaml") {}

  // A YAML error ends this module's list, but the flip-books made before it are still returned.
  Files List() {
    try {
      for (const YAML::Node& group : YAML::LoadFile(catalog_.Folder() + "/" + path_))
        for (const YAML::Node& puppet : group["puppets"])
          for (const auto& motion : group["motions"])
            Add(puppet.Scalar(), motion.first.Scalar(), motion.second);
    } catch (const YAML::Exception& e) {
      catalog_.problems.Add(path_, e.mark.line + 1, "The text can't be read: " + e.msg + ".");
    }
    // Moves the files out, so a Lister is good for one call.
    return std::move(files_);
  }

 private:
  // The first word is the motion's file, the others are options. For the puppet animals/Cat,
  // "Stroll: Walk face light" makes Cat_Stroll, Cat_Stroll_Light, Cat_Stroll_Face and
  // Cat_Stroll_FaceNervous, all with the motion Walk.
  void Add(const std::string& puppet, const std::string& name, const YAML::Node& how) {
    std::vector<std::string> words = engine::Split(how.Scalar(), ' ');
    std::string text = "class: PuppetAnimation\npuppet: /" + module_ + "/puppets/" + puppet +
                       ".asset\nmotion: " + Motion(words[0]) + "\n";
    bool hasFaces = false, hasLight = false;
    // `rides` and `under` also use up the word after them; as the last word they have no name to
    // take and are reported like an unknown word.
    for (size_t i = 1; i < words.size(); ++i) {
      if (words[i] == "left")
        text += "facesLeft: true\n";
      else if (words[i] == "face")
        hasFaces = true;
      else if (words[i] == "light")
        hasLight = true;
      else if (words[i] == "rides" && i + 1 < words.size())
        text += "mount: /" + module_ + "/puppets/" + words[++i] + ".asset\n";
      else if (words[i] == "under" && i + 1 < words.size())
        text += "cover: /" + module_ + "/puppets/" + words[++i] + ".asset\n";
      else
        catalog_.problems.Add(path_, how.Mark().line + 1, "A flip-book can't be \"" + words[i] + "\".");
    }
    std::string book = fs::path(puppet).filename().string() + "_" + name;
    // The body is held to its own layer only when the faces get books of their own; otherwise no
    // layer is named.
    Put(book, text + (hasFaces ? "layer: Body\n" : ""));
    if (hasLight) Put(book + "_Light", text + "layer: Light\n");
    if (!hasFaces) return;
    Put(book + "_Face", text + "layer: Face\n");
    Put(book + "_FaceNervous", text + "layer: Face\nmood: " + Motion("Nervous") + "\n");
  }
  std::string Motion(const std::string& name) const {
    return "/" + module_ + "/puppets/motions/" + name + ".asset";
  }
  void Put(const std::string& name, const std::string& text) {
    files_.emplace_back(module_ + "/MeshAnimations/" + name + ".asset", text);
  }

  const author::Catalog& catalog_;
  // Keep this order: members are initialized as declared, and path_ is built from module_.
  std::string module_, path_;
  Files files_;
};

}  // namespace

Files ListFlipBooks(const author::Catalog& catalog) {
  Files files;
  for (const fs::directory_entry& folder : fs::directory_iterator(catalog.Folder())) {
    if (!fs::exists(folder.path() / "puppets/FlipBooks.yaml")) continue;
    Files made = Lister(catalog, folder.path().filename()).List();
    files.insert(files.end(), made.begin(), made.end());
  }
  return files;
}

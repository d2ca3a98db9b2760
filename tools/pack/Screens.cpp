/*
 * Compares the table of screens with the engine's types in both directions. CheckScreens first
 * walks the rows and gathers the types they name, then walks all types for screens that no row
 * named. What it finds goes into the catalog's problems.
 */
#include "tools/pack/Screens.h"

#include <set>

#include "framework/parents/screens/views/ParentalLockView.h"
#include "framework/parents/screens/views/RootViewController.h"
#include "tools/author/Catalog.h"
#include "tools/author/Probes.h"

using author::Probes;
using author::Source;
using engine::Type;
using engine::Types;

// Each screen that can be opened is one, but for the ground below all, and the gate that asks for the year:
// that one is opened as any gate.
static bool IsReferenceableView(const Type& type) {
  // The typeid comparisons are exact: they leave out these two classes, but not classes derived
  // from them.
  return type.component && type.make && Probes::Is(&type, engine::TypeOf<MirelStore::View>()) &&
         *type.info != typeid(MirelStore::BackgroundView) &&
         *type.info != typeid(MirelStore::AgeVerificationParentalLockView);
}

void CheckScreens(author::Catalog& catalog) {
  for (const auto& prefs : catalog.Sources()) {
    if (prefs->path != "Resources/MirelStore/StorePrefs_Persistant.asset") continue;
    std::set<const Type*> listed;
    for (const YAML::Node& row : prefs->text["viewsPrefs"]["viewReferences"]) {
      if (!row.IsMap()) continue;  // who packs it says so
      const auto name = row["assemblyQualifiedName"].as<std::string>("");
      const Type* type = Types::Find(name);
      const int line = row.Mark().line + 1;
      // A row gets at most one problem here, the first that fits. Its type is inserted before the
      // template is looked at, so a row without a template still counts as listed and isn't
      // reported again below.
      if (!type)
        catalog.problems.Add(prefs->path, line, author::Catalog::MissingClass(name, true));
      else if (!listed.insert(type).second)
        catalog.problems.Add(prefs->path, line, name + " has a row already.");
      else if (row["resourceGuid"].as<std::string>("").empty())
        catalog.problems.Add(prefs->path, line, name + " has no template: the row lacks resourceGuid.");
    }
    for (const Type* type : Types::All())
      if (IsReferenceableView(*type) && !listed.contains(type))
        catalog.problems.Add(prefs->path, 0,
                             std::string("The screen ") + type->name + " has no row in viewReferences.");
  }
}

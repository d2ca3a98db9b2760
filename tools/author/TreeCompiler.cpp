/*
 * Turns the text of scenes and templates into trees of drafts, in two passes. The first builds the
 * objects: it copies a base, applies values, children, changes and removals, and merely collects
 * the text of components. The second compiles that text into fields once the tree is whole, as
 * fields may refer to objects anywhere in it. Things are numbered from the tree's own counter, and
 * a copied base is shifted to fit in. TreeCompiler keeps its trees by source, so a template is
 * compiled once however often it serves as a base.
 */
#include "tools/author/TreeCompiler.h"

#include <algorithm>
#include <set>
#include <stdexcept>
#include <utility>

#include "engine/content/ContentPath.h"
#include "engine/core/Text.h"
#include "engine/scene/Component.h"
#include "tools/author/FieldCompiler.h"
#include "tools/author/Items.h"
#include "tools/author/Probes.h"
#include "tools/author/TreeNames.h"

namespace author {

using namespace engine;

namespace {

const std::vector<std::string> kValues = {"active", "layer", "tag", "position", "rotation", "scale"};
// A key that isn't in this list is taken for a component class. A new value has to go into both
// lists, OwnValues::Fields() and ApplyValues().
const std::vector<std::string> kKeys = {"name",   "guid",  "base", "children", "change",   "remove",
                                        "active", "layer", "tag",  "position", "rotation", "scale"};

bool Has(const std::vector<std::string>& keys, const std::string& key) {
  return std::find(keys.begin(), keys.end(), key) != keys.end();
}

// One number for all three, or each.
struct Scale {
  Vector3 value;
  void Fields(FieldVisitor& f) { f("value", value); }
  void ReadText(std::string_view text) {
    double number;
    if (!ParseFloat(text, number)) throw std::invalid_argument("it is no number");
    float all = static_cast<float>(number);
    value = {all, all, all};
  }
};

// What an object has besides components and children.
struct OwnValues {
  bool active;
  int32_t layer;
  std::string tag;
  Vector3 position;
  Quaternion rotation;
  Scale scale;
  void Fields(FieldVisitor& f) {
    f("active", active), f("layer", layer), f("tag", tag), f("position", position), f("rotation", rotation),
        f("scale", scale);
  }
};

// A copy has numbers of its own.
void Renumber(Value& value, int from) {
  // References to things may sit deep inside a value, so lists and nested fields are gone through
  // as well.
  if (value.code == ValueCode::kThing) value.integer += from;
  for (Value& item : value.items) Renumber(item, from);
  for (auto& [name, field] : value.fields) Renumber(field, from);
}

void Renumber(ObjectDraft& object, int from) {
  object.thing += from;
  for (ComponentDraft& component : object.components) {
    component.thing += from;
    Renumber(component.fields, from);
  }
  for (ObjectDraft& child : object.children) Renumber(child, from);
}

template <class F>
void ForEach(std::vector<ObjectDraft>& objects, const F& f) {
  for (ObjectDraft& object : objects) {
    f(object);
    ForEach(object.children, f);
  }
}

std::vector<std::string> PathsBelow(const ObjectDraft& object) {
  std::vector<std::string> paths;
  for (const ObjectDraft& child : object.children) {
    paths.push_back(child.name);
    for (const std::string& path : PathsBelow(child)) paths.push_back(child.name + "/" + path);
  }
  return paths;
}

// Siblings may share a name, so when the rest of the path isn't below the first match, the next
// one is tried. The pointer is good only until a list on its path grows or shrinks.
ObjectDraft* FindBelow(std::vector<ObjectDraft>& objects, std::string_view path) {
  size_t slash = path.find('/');
  for (ObjectDraft& object : objects) {
    if (object.name != path.substr(0, slash)) continue;
    if (slash == std::string_view::npos) return &object;
    if (ObjectDraft* found = FindBelow(object.children, path.substr(slash + 1))) return found;
  }
  return nullptr;
}

}  // namespace

class TreeCompiler::File {
 public:
  File(TreeCompiler& compiler, const Source& source, Tree& tree)
      : compiler_(compiler), source_(source), tree_(tree), fields_(compiler.catalog_, source) {}

  void Compile() {
    if (source_.kind == Source::Kind::kScene) {
      for (const auto& part : source_.text) {
        if (part.first.Scalar() == "objects")
          AddObjects(part.second, tree_.roots);
        else if (part.first.Scalar() != "guid")
          Problem(part.first, "A scene has only a guid and objects.");
      }
    } else {
      // A template has this one root, which CopyBase() relies on.
      tree_.roots.push_back(MakeObject(source_.text, std::string(ContentPath::Name(source_.path))));
    }
    CompileComponents();
  }

 private:
  void Problem(const YAML::Node& at, const std::string& text) {
    compiler_.catalog_.problems.Add(source_.path, at.Mark().line + 1, text);
  }

  // "Name: {...}" each, or a list whose members have a name.
  void AddObjects(const YAML::Node& authored, std::vector<ObjectDraft>& objects) {
    if (authored.IsSequence()) {
      for (const YAML::Node& item : authored) {
        const YAML::Node name = item.IsMap() ? item["name"] : item;
        if (item.IsMap() && name)
          objects.push_back(MakeObject(item, name.Scalar()));
        else
          Problem(item, "An object in a list needs a name.");
      }
      return;
    }
    if (!authored.IsMap()) {
      if (!authored.IsNull()) Problem(authored, "Here objects are expected, each as \"Name: {...}\".");
      return;
    }
    std::set<std::string> names;
    for (const auto& part : authored) {
      const std::string& name = part.first.Scalar();
      // The second object is reported but still made, so that its own faults show up in the same
      // run.
      if (!names.insert(name).second)
        Problem(part.first,
                "There is a second object " + name + ". Objects of the same name are written as a list.");
      objects.push_back(MakeObject(part.second, name));
    }
  }

  ObjectDraft MakeObject(const YAML::Node& authored, const std::string& name) {
    ObjectDraft object;
    bool copied = false;
    if (authored.IsMap())
      if (const YAML::Node base = authored["base"]) copied = CopyBase(base, object);
    // A copied root got its number from Renumber(). If the base couldn't be used, the object goes
    // on as a new one.
    if (!copied) object.thing = tree_.things++;
    // Set after the copy, which brings the name of the template along.
    object.name = name;
    Apply(authored, object);
    return object;
  }

  bool CopyBase(const YAML::Node& base, ObjectDraft& object) {
    const Source* source = base.IsScalar() ? compiler_.catalog_.Find(base.Scalar(), source_) : nullptr;
    const Tree* tree = nullptr;
    if (!source || source->kind != Source::Kind::kTemplate)
      Problem(base, "There is no template " + base.Scalar() + ".");
    else if (!(tree = compiler_.Compile(*source)))
      Problem(base, source->path + " is its own base.");
    if (!tree) return false;
    // Copied by value, as the template's tree is kept for other uses. With `things` at 5 and a
    // base of 3 things, the numbers in the copy go up by 5 and `things` becomes 8.
    object = tree->roots[0];
    Renumber(object, tree_.things);
    tree_.things += tree->things;
    return true;
  }

  // Serves new objects and, through Change(), those that are already in the tree. The order is
  // fixed whatever the text's: children come in before changes and removals, so these can reach
  // them, too.
  void Apply(const YAML::Node& authored, ObjectDraft& object) {
    if (!authored.IsMap()) {
      if (!authored.IsNull()) Problem(authored, object.name + " needs its components and values: {...}.");
      return;
    }
    YAML::Node values(YAML::NodeType::Map);
    for (const auto& part : authored) {
      const std::string& key = part.first.Scalar();
      if (Has(kValues, key))
        values.force_insert(part.first, part.second);
      else if (!Has(kKeys, key))
        ApplyComponent(part.first, part.second, object);
    }
    ApplyValues(values, object);
    if (const YAML::Node children = authored["children"]) AddObjects(children, object.children);
    if (const YAML::Node changes = authored["change"]) Change(changes, object);
    if (const YAML::Node removals = authored["remove"]) Remove(removals, object);
  }

  void ApplyValues(const YAML::Node& authored, ObjectDraft& object) {
    OwnValues live;
    Value values = fields_.Compile(authored, live);
    auto floats = [&](const Value& value) {
      return Vector3(value.floats[0], value.floats[1], value.floats[2]);
    };
    for (const auto& [name, value] : values.fields) {
      if (name == "active") object.active = value.integer;
      // Layers are kept within 0 to 31; 33 becomes 1.
      if (name == "layer") object.layer = static_cast<int>(value.integer) & 31;
      if (name == "tag") object.tag = value.text;
      if (name == "position") object.position = floats(value);
      if (name == "rotation")
        object.rotation = {value.floats[0], value.floats[1], value.floats[2], value.floats[3]};
      // Scale has "value" as its one field, hence the first.
      if (name == "scale") object.scale = floats(value.fields[0].second);
    }
  }

  void ApplyComponent(const YAML::Node& key, const YAML::Node& authored, ObjectDraft& object) {
    NumberedName name(key.Scalar());
    const Type* type = Catalog::FindClass(name.name, source_);
    if (!type || !type->component || !type->make)
      return Problem(key, Catalog::MissingClass(name.name, true, kKeys));
    // Counts down at matching components. With one Shadow present, number 1 adds text to it,
    // number 2 ends the loop at 1 and makes a second, and number 3 ends at 2 and is a fault. Text
    // for a component from a base is later compiled with the fields that it brought.
    for (ComponentDraft& component : object.components)
      if (component.type == type && --name.number == 0) return component.authored.push_back(authored);
    if (name.number > 1)
      return Problem(key, object.name + " has fewer components of the class " + type->name + ".");
    object.components.push_back({tree_.things++, type, true, {}, {authored}});
  }

  void Change(const YAML::Node& changes, ObjectDraft& object) {
    if (!changes.IsMap()) return Problem(changes, "Changes are written as \"Path: {...}\".");
    for (const auto& part : changes) {
      if (ObjectDraft* changed = FindBelow(object.children, part.first.Scalar()))
        Apply(part.second, *changed);
      else
        Problem(part.first, object.name + " has no " + part.first.Scalar() + " below it." +
                                Suggest(part.first.Scalar(), PathsBelow(object)));
    }
  }

  // "Panel/Icon", or one of its components: "Panel/Icon as Shadow"; ". as Shadow" is the object's own.
  void Remove(const YAML::Node& removals, ObjectDraft& object) {
    for (const YAML::Node& item : Items(removals)) {
      std::string path = item.IsScalar() ? item.Scalar() : "", component;
      if (size_t as = path.rfind(" as "); as != std::string::npos) {
        component = path.substr(as + 4);
        path.resize(as);
      }
      ObjectDraft* target = path == "." ? &object : FindBelow(object.children, path);
      // "." without a component is refused, as an object can't remove itself.
      if (!target || (target == &object && component.empty()) ||
          !(component.empty() ? RemoveObject(object.children, *target) : RemoveComponent(*target, component)))
        Problem(item, object.name + " has no " + item.Scalar() + " to remove.");
    }
  }

  static bool RemoveObject(std::vector<ObjectDraft>& objects, const ObjectDraft& target) {
    for (size_t i = 0; i < objects.size(); ++i) {
      // Found by address, as names may repeat. The erase ends the target's life, so nothing may
      // use it afterwards.
      if (&objects[i] == &target) return objects.erase(objects.begin() + static_cast<long>(i)), true;
      if (RemoveObject(objects[i].children, target)) return true;
    }
    return false;
  }

  bool RemoveComponent(ObjectDraft& object, const std::string& text) {
    NumberedName name(text);
    const Type* type = Catalog::FindClass(name.name, source_);
    // An unknown class gives null, which matches no component, since ApplyComponent() adds none
    // without a type.
    for (size_t i = 0; i < object.components.size(); ++i)
      if (object.components[i].type == type && --name.number == 0)
        return object.components.erase(object.components.begin() + static_cast<long>(i)), true;
    return false;
  }

  // Only now is every object there that the fields may refer to.
  void CompileComponents() {
    TreeNames names(tree_);
    fields_.SetNames(&names);
    ForEach(tree_.roots, [&](ObjectDraft& object) {
      // No text means that the component came from a base unchanged and has its fields already.
      for (ComponentDraft& component : object.components)
        if (!component.authored.empty()) CompileComponent(component);
    });
    // `names` ends with this method, and fields_ would be left with a pointer to it.
    fields_.SetNames(nullptr);
  }

  void CompileComponent(ComponentDraft& component) {
    LiveComponent live(*component.type);
    for (const YAML::Node& authored : component.authored) {
      YAML::Node fields = authored;
      // "enabled" belongs to the draft and not to the class, so it is left out of a copy before
      // the fields are compiled.
      if (authored.IsMap() && std::as_const(authored)["enabled"]) {
        fields.reset(YAML::Node(YAML::NodeType::Map));  // assigning would change the text itself
        for (const auto& part : authored) {
          if (part.first.Scalar() != "enabled")
            fields.force_insert(part.first, part.second);
          else if (!YAML::convert<bool>::decode(part.second, component.enabled))
            Problem(part.second, "enabled needs true or false.");
        }
      }
      // Handed the fields so far, so the texts build on each other in the order in which they were
      // added.
      component.fields = fields_.Compile(*live, fields, component.fields, component.thing);
    }
    // Otherwise a tree that copies this one as its base would compile the text again.
    component.authored.clear();
  }

  TreeCompiler& compiler_;
  const Source& source_;
  Tree& tree_;
  FieldCompiler fields_;
};

const Tree* TreeCompiler::Compile(const Source& source) {
  // The null goes in before the work starts. If A has the base B and B has the base A, the second
  // request for A finds it, and CopyBase() reports the circle.
  auto [known, fresh] = trees_.emplace(&source, nullptr);
  if (!fresh) return known->second.get();  // null in the middle of its own bases
  auto tree = std::make_unique<Tree>();
  File(*this, source, *tree).Compile();
  // Looked up anew, because compiling may have added the trees of bases to the map. The pointer
  // given out stays good as long as the entry does, since the tree itself doesn't move.
  return (trees_[&source] = std::move(tree)).get();
}

}  // namespace author

/*
 * Checks the YAML that an author wrote for a class or a record against its fields and turns it
 * into a Value. Compile lets a live object show its fields to a RecordCompiler, which looks up the
 * key for each one and hands the node to CompileValue; that picks the method for the kind of
 * field, and lists and records lead back to it. A fault is thrown as Wrong up to the nearest
 * written key or list item and reported there, and the rest goes on.
 */
#include "tools/author/FieldCompiler.h"

#include <algorithm>
#include <cctype>
#include <limits>
#include <stdexcept>

#include "engine/content/ContentPath.h"
#include "engine/content/Premade.h"
#include "engine/core/Text.h"
#include "engine/scene/Asset.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include "tools/author/Items.h"
#include "tools/author/Probes.h"
#include "tools/author/TreeNames.h"

namespace author {

using namespace engine;

namespace {

// Gives up one value; the rest is still checked.
struct Wrong : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// "m_Speed" may be written "speed".
bool Means(std::string_view key, std::string_view name) {
  // The case may differ in the first letter alone: "m_Speed" is met by "m_Speed", "Speed" and
  // "speed", but not by "SPEED".
  if (key == name) return true;
  if (name.starts_with("m_")) name.remove_prefix(2);
  // Equal sizes and a name that isn't empty make sure that key[0] exists.
  return !name.empty() && key.size() == name.size() && std::tolower(key[0]) == std::tolower(name[0]) &&
         key.substr(1) == name.substr(1);
}

std::string Sentence(std::string text) {
  return text.ends_with('.') || text.ends_with('?') ? text : text + ".";
}

// Made to end a message such as "needs a number, not ...".
std::string Described(const YAML::Node& node) {
  return node.IsScalar()     ? "\"" + node.Scalar() + "\""
         : node.IsSequence() ? "a list"
         : node.IsMap()      ? "several fields"
                             : "nothing";
}

Value Integer(int64_t value) {
  Value made;
  made.code = ValueCode::kInteger;
  made.integer = value;
  return made;
}

Value Text(const std::string& text) {
  Value made;
  made.code = ValueCode::kText;
  made.text = text;
  return made;
}

double NumberIn(const YAML::Node& node) {
  double value;
  if (!node.IsScalar() || !ParseFloat(node.Scalar(), value))
    throw Wrong("needs a number, not " + Described(node));
  return value;
}

// Later fields of the object may depend on it.
void Store(const Value& value, void* field, const FieldType& type) {
  // Lists, records and references have no branch here: CompileList, CompileRecord and the type's
  // assign work on the live field themselves. Matrices and Color32 aren't put into the object
  // either.
  if (type.kind == FieldKind::kString)
    *static_cast<std::string*>(field) = value.text;
  else if (type.kind == FieldKind::kFloat)
    *static_cast<float*>(field) = static_cast<float>(value.real);
  else if (type.kind == FieldKind::kDouble)
    *static_cast<double*>(field) = value.real;
  else if (type.floats > 0 && type.kind != FieldKind::kMatrix)
    std::memcpy(field, value.floats.data(), type.size);
  else if (type.IsWhole() && type.kind != FieldKind::kColor32)
    PutWhole(field, type, value.integer);
}

// Reads a live field: what a short text has become.
class Capture : public FieldVisitor {
 public:
  static Value Of(void* field, const FieldType& type);
  void Visit(const char* name, void* field, const FieldType& type) override {
    record_.fields.emplace_back(name, Of(field, type));
  }

 private:
  Value record_;
};

// The way back from Store: readText has filled the live field, and this turns it into the Value
// that would have come from writing the fields out.
Value Capture::Of(void* field, const FieldType& type) {
  Value value;
  // Vectors, colours and the like are copied as they lie in memory, so the size comes from the
  // type.
  if (type.floats > 1) {
    value.code = FloatsCode(type.floats);
    std::memcpy(value.floats.data(), field, type.size);
    return value;
  }
  switch (type.kind) {
    default:
      // What has no case of its own is a whole number, such as a bool or an enum.
      value = Integer(WholeIn(field, type));
      break;
    case FieldKind::kFloat:
      value.code = ValueCode::kFloat;
      value.real = *static_cast<float*>(field);
      break;
    case FieldKind::kDouble:
      value.code = ValueCode::kDouble;
      value.real = *static_cast<double*>(field);
      break;
    case FieldKind::kString:
      value = Text(*static_cast<std::string*>(field));
      break;
    case FieldKind::kColor32:
      value = Integer(WholeIn(field, type));
      value.code = ValueCode::kColor32;
      break;
    case FieldKind::kReference:
      break;  // a text can't hold one
    case FieldKind::kList:
      value.code = ValueCode::kList;
      for (size_t i = 0, count = type.count(field); i < count; ++i)
        value.items.push_back(Of(type.at(field, i), *type.element));
      break;
    case FieldKind::kRecord: {
      // A record within a record needs a visitor of its own, or its fields would mix with those
      // around it.
      Capture capture;
      type.fields(field, capture);
      value = std::move(capture.record_);
      value.code = ValueCode::kRecord;
      break;
    }
  }
  return value;
}

// The fields of a record or a class, without looking into them.
struct FieldList : FieldVisitor {
  void Visit(const char* name, void* field, const FieldType& type) override {
    fields.push_back({name, field, &type});
  }
  struct Field {
    std::string name;
    void* field;
    const FieldType* type;
  };
  std::vector<Field> fields;
  // The pointers lead into the record that is passed, so the list is good only as long as that
  // record is.
  static std::vector<Field> Of(void* record, const FieldType& type) {
    FieldList list;
    type.fields(record, list);
    return list.fields;
  }
};

struct OperationList : FieldVisitor {
  // Must be there for the visitor to be complete; fields have no say in what can be called.
  void Visit(const char*, void*, const FieldType&) override {}
  void VisitOperation(const char* name, void*, Object*, const Method&, Invoker) override {
    names.push_back(name);
  }
  std::vector<std::string> names;
};

}  // namespace

// Gives every field of a record or an object what was written for it, or what was known before.
class RecordCompiler : public FieldVisitor {
 public:
  RecordCompiler(FieldCompiler& compiler, const YAML::Node& authored, const Value* known)
      : compiler_(compiler), known_(known) {
    record.code = ValueCode::kRecord;
    // Keys are kept with their nodes, so that a problem can point at the line of the key. An
    // authored null has no parts and gives no keys.
    for (const auto& part : authored) keys_.push_back({part.first.Scalar(), part.first, part.second});
  }
  void Skip(const std::string& text) {  // a key that isn't a field
    for (Key& key : keys_) key.taken |= key.text == text;
  }

  void Visit(const char* name, void* field, const FieldType& type) override {
    // Noted even when nothing was written for the field, for ReportUnknown's suggestions and for
    // VisitFormer.
    names_.push_back(name);
    const Value* before = known_ ? known_->Field(name) : nullptr;
    // What was written wins over what was known. With neither, the field stays out of the record.
    // A faulty value counts as written, so the known one doesn't take its place.
    if (Take(name, field, type, before) || !before) return;
    Store(*before, field, type);
    record.fields.emplace_back(name, *before);
  }
  void VisitFormer(const char* name, void* field, const FieldType& type) override {
    // The value is recorded under names_.back(), the name that Visit was given last, so text with
    // an old key ends up in the present field. The object must therefore show the present name
    // first.
    Take(name, field, type, nullptr);
  }

  void ReportUnknown(const std::string& what) {
    std::vector<std::string> known;
    for (const std::string& name : names_) known.push_back(Short(name));
    // To be called after the fields were visited, when keys still free belong to none. If two keys
    // mean one field, such as "speed" and "m_Speed", the second stays free and is reported too.
    for (const Key& key : keys_)
      if (!key.taken)
        compiler_.Problem(key.place, what + " has no field " + key.text + "." + Suggest(key.text, known));
  }

  Value record;

 private:
  struct Key {
    std::string text;
    YAML::Node place, value;
    bool taken = false;
  };
  static std::string Short(std::string text) {
    // Suggestions use the short spelling, "speed" for "m_Speed".
    if (text.starts_with("m_")) text.erase(0, 2);
    text[0] = static_cast<char>(std::tolower(text[0]));
    return text;
  }
  bool Take(const char* name, void* field, const FieldType& type, const Value* before) {
    for (Key& key : keys_) {
      if (key.taken || !Means(key.text, name)) continue;
      key.taken = true;
      try {
        // Set anew for each field before its value is compiled, since CompileValue sees the type
        // but not the name. Text fields whose names end so may name a file in place of its guid.
        compiler_.guids_ =
            std::string_view(name).ends_with("Guid") || std::string_view(name).ends_with("Guids");
        Value value = compiler_.CompileValue(key.value, field, type, before);
        Store(value, field, type);
        record.fields.emplace_back(names_.back(), std::move(value));
      } catch (const Wrong& wrong) {
        // CompileRecord adds such keys for records with one field. Passing the fault on lets the
        // message name a key that the author can find.
        if (key.place.Mark().is_null()) throw;  // nobody wrote this name: the field around it tells
        // When no value follows the key, the problem points at the key.
        compiler_.Problem(key.value.IsNull() ? key.place : key.value,
                          Sentence(key.text + " " + wrong.what()));
      }
      return true;
    }
    return false;
  }
  FieldCompiler& compiler_;
  const Value* known_;
  std::vector<Key> keys_;
  std::vector<std::string> names_;  // some are made on the spot
};

void FieldCompiler::Problem(const YAML::Node& at, const std::string& text) const {
  // A node made on the spot has no mark; the problem then gets the line of the last one that had.
  if (!at.Mark().is_null()) line_ = at.Mark().line + 1;
  catalog_.problems.Add(source_.path, line_, text);
}

Value FieldCompiler::Compile(Object& object, const YAML::Node& authored, const Value& known, int thing) {
  // References to objects are searched from this thing, see ReferToThing.
  thing_ = thing;
  // Null is fine: a class with nothing after it takes what is known. Anything else that isn't a
  // map is reported, and the known fields are kept.
  if (!authored.IsMap() && !authored.IsNull()) {
    Problem(authored,
            object.GetType().name + std::string(" needs its fields, not ") + Described(authored) + ".");
    return known;
  }
  RecordCompiler record(*this, authored, &known);
  // The catalog reads these keys of an asset, so they aren't unknown, though no field takes them.
  if (dynamic_cast<Asset*>(&object))
    for (const char* key : {"class", "guid", "base"}) record.Skip(key);
  object.Fields(record);
  record.ReportUnknown(object.GetType().name);
  return std::move(record.record);
}

Value FieldCompiler::Compile(const YAML::Node& authored, void* record, const FieldType& type) {
  try {
    // There is no key around this value to name, so the message says "This", and a faulty value
    // becomes an empty one.
    return CompileValue(authored, record, type, nullptr);
  } catch (const Wrong& wrong) {
    Problem(authored, Sentence(std::string("This ") + wrong.what()));
    return {};
  }
}

std::shared_ptr<OwnAsset> FieldCompiler::CompileAsset(const Type& type, const YAML::Node& authored,
                                                      const Value& known) {
  auto asset = std::make_shared<OwnAsset>();
  asset->type = &type;
  // The object lives only while its fields are compiled; what stays is their values. The type must
  // have a make.
  Ref<Object> live(type.make());
  // Passing the present thing_ on keeps it unchanged for the fields that come after this asset.
  asset->fields = Compile(*live, authored, known, thing_);
  return asset;
}

Value FieldCompiler::CompileValue(const YAML::Node& node, void* field, const FieldType& type,
                                  const Value* known) {
  // Only records look at what was known before, and so merge field by field; for other kinds the
  // written value replaces the known one whole.
  switch (type.kind) {
    case FieldKind::kString:
      if (!node.IsScalar() && !node.IsNull()) throw Wrong("needs a text, not " + Described(node));
      // A field for guids still takes a guid as plain text; only a text with the ending of a file
      // is looked up.
      return guids_ && Catalog::LooksLikeFile(node.Scalar()) ? GuidOfFile(node.Scalar())
                                                             : Text(node.Scalar());
    case FieldKind::kEnum:
      return CompileEnum(node, type);
    case FieldKind::kFloat:
    case FieldKind::kDouble: {
      Value value;
      value.code = type.kind == FieldKind::kFloat ? ValueCode::kFloat : ValueCode::kDouble;
      value.real = NumberIn(node);
      return value;
    }
    case FieldKind::kColor:
      return CompileColor(node, false);
    case FieldKind::kColor32:
      return CompileColor(node, true);
    case FieldKind::kVector3:
      // Two numbers are enough for a position in the plane.
      return CompileFloats(node, {2, 3}, ValueCode::kFloats3);
    case FieldKind::kQuaternion:
      return CompileRotation(node);
    case FieldKind::kReference:
      return CompileReference(node, field, type);
    case FieldKind::kList:
      return CompileList(node, field, type);
    case FieldKind::kRecord:
      return CompileRecord(node, field, type, known);
    default:
      // What remains is either a row of floats, whose count the type tells, or a whole number.
      return type.floats > 0 ? CompileFloats(node, {type.floats}, FloatsCode(type.floats))
                             : CompileInteger(node, type);
  }
}

// --- Plain values

Value FieldCompiler::CompileInteger(const YAML::Node& node, const FieldType& type) {
  // Goes by YAML's own reading, so yes, no, on and off pass as well.
  if (type.kind == FieldKind::kBool) {
    bool value;
    if (!YAML::convert<bool>::decode(node, value)) throw Wrong("needs true or false, not " + Described(node));
    return Integer(value);
  }
  if (node.IsSequence()) {  // layers that a mask has
    int64_t mask = 0;
    // [3, 5] gives 8 + 32 = 40. In a list, numbers are layers too, while a number alone is the
    // value itself.
    for (const YAML::Node& name : node) mask |= int64_t{1} << LayerOf(name);
    return Integer(mask);
  }
  int64_t value;
  if (!node.IsScalar()) throw Wrong("needs a whole number, not " + Described(node));
  // For a layer with the number 5, a uint32 field gets the mask 32 and others get 5. Both readings
  // need LayerOf to know the name, or it throws.
  if (!ParseInt(node.Scalar(), value))  // masks have no sign, a layer's number has one
    return Integer(type.kind == FieldKind::kUInt32 ? int64_t{1} << LayerOf(node) : LayerOf(node));
  const int bits = 8 * type.size;
  // The limits cover signed and unsigned fields alike: one byte takes -128 to 255. With 64 bits
  // the shift would overflow, and ParseInt has already set the limit.
  if (bits < 64 && (value < -(int64_t{1} << (bits - 1)) || value >= int64_t{1} << bits))
    throw Wrong("can't hold " + node.Scalar());
  return Integer(value);
}

int FieldCompiler::LayerOf(const YAML::Node& node) {
  int64_t number;
  // 0 to 31, as a mask has 32 bits. Other texts are looked up as names, and a node that isn't a
  // scalar counts as not found.
  if (node.IsScalar() && ParseInt(node.Scalar(), number) && number >= 0 && number < 32)
    return static_cast<int>(number);
  int layer = node.IsScalar() ? Layers::Find(node.Scalar()) : -1;
  if (layer < 0) throw Wrong("needs a whole number or a layer, not " + Described(node));
  return layer;
}

Value FieldCompiler::CompileEnum(const YAML::Node& node, const FieldType& type) {
  if (node.IsSequence()) {  // flags
    Value all = Integer(0);
    // Flags are joined bit by bit: members with the values 1 and 4 give 5. An empty list gives 0.
    for (const YAML::Node& name : node) all.integer |= CompileEnum(name, type).integer;
    return all;
  }
  int64_t number;
  // A number is taken as it is, even when no member has that value.
  if (node.IsScalar() && ParseInt(node.Scalar(), number)) return Integer(number);
  std::vector<std::string> names;
  for (const EnumName& member : type.enumNames()) {
    if (node.IsScalar() && node.Scalar() == member.name) return Integer(member.value);
    // Gathered on the way, so that the message can list what is allowed when none fits.
    names.push_back(member.name);
  }
  throw Wrong("can't be " + Described(node) + ", only " + Join(names, ", "));
}

Value FieldCompiler::CompileFloats(const YAML::Node& node, std::initializer_list<size_t> counts,
                                   ValueCode code) {
  if (!node.IsSequence() || std::find(counts.begin(), counts.end(), node.size()) == counts.end()) {
    // The message names just the first and last count, so at most two should be given: {2, 3}
    // reads "needs 2 or 3 numbers".
    const std::string least = counts.size() > 1 ? std::to_string(*counts.begin()) + " or " : "";
    throw Wrong("needs " + least + std::to_string(*(counts.end() - 1)) + " numbers: [1, 2, ...]");
  }
  Value value;
  value.code = code;
  // Fills as many as were written. One entry that isn't a number gives up the whole value.
  for (size_t i = 0; i < node.size(); ++i) value.floats[i] = static_cast<float>(NumberIn(node[i]));
  return value;
}

// Degrees: about z alone, or about x, y and z.
Value FieldCompiler::CompileRotation(const YAML::Node& node) {
  // Four numbers are the quaternion itself and are taken as they are, without a turn into degrees.
  if (node.IsSequence() && node.size() == 4) return CompileFloats(node, {4}, ValueCode::kFloats4);
  Vector3 degrees;
  if (node.IsSequence()) {
    Value value = CompileFloats(node, {3}, ValueCode::kFloats3);
    degrees = {value.floats[0], value.floats[1], value.floats[2]};
  } else {
    // 45 means the same as [0, 0, 45].
    degrees.z = static_cast<float>(NumberIn(node));
  }
  Quaternion rotation = Quaternion::Euler(degrees);
  Value value;
  value.code = ValueCode::kFloats4;
  value.floats = {rotation.x, rotation.y, rotation.z, rotation.w};
  return value;
}

Value FieldCompiler::CompileColor(const YAML::Node& node, bool bytes) {
  Color color;
  // Asked first, because an unquoted colour reaches us as nothing at all and needs a message that
  // explains it.
  if (node.IsNull()) throw Wrong("needs a colour in quotes, since # begins a comment: \"#5A4394\"");
  if (node.IsSequence()) {
    Value value = CompileFloats(node, {3, 4}, ValueCode::kFloats4);
    // Without a fourth number the colour is opaque.
    color = {value.floats[0], value.floats[1], value.floats[2], node.size() == 4 ? value.floats[3] : 1};
  } else if (!node.IsScalar() || !ParseColor(node.Scalar(), color)) {
    throw Wrong("needs a colour like \"#5A4394\", not " + Described(node));
  }
  Value value;
  value.code = bytes ? ValueCode::kColor32 : ValueCode::kFloats4;
  // Both forms are filled in, whatever the code; the code says which of them EntryWriter writes.
  value.floats = {color.r, color.g, color.b, color.a};
  Color32 packed(color);
  // Color32 goes into the first four bytes of the integer, which are its low 32 bits on a
  // little-endian machine; those are what EntryWriter writes.
  std::memcpy(&value.integer, &packed, sizeof(packed));
  return value;
}

// --- Lists and records

Value FieldCompiler::CompileList(const YAML::Node& node, void* field, const FieldType& type) {
  Value list;
  list.code = ValueCode::kList;
  std::vector<YAML::Node> items = Items(node);
  // Emptied first, so that elements which the object already had aren't reused and each item
  // starts from a new one.
  type.resize(field, 0);
  type.resize(field, items.size());
  for (size_t i = 0; i < items.size(); ++i) {
    try {
      list.items.push_back(CompileValue(items[i], type.at(field, i), *type.element, nullptr));
    } catch (const Wrong& wrong) {
      // A single value written without a list has no item number that would help, so the field
      // around it tells. In a real list the faulty item is reported and the others are still
      // compiled.
      if (!node.IsSequence()) throw;
      Problem(items[i], Sentence("Item " + std::to_string(i + 1) + " " + wrong.what()));
    }
  }
  return list;
}

static bool IsCall(const std::vector<FieldList::Field>& fields) {
  // Records are known as calls by these two fields and not by their class, so renaming either one
  // turns off the short form and the check.
  auto has = [&](const char* name) {
    return std::any_of(fields.begin(), fields.end(), [&](const auto& field) { return field.name == name; });
  };
  return has("m_Target") && has("m_Operation");
}

Value FieldCompiler::CompileRecord(const YAML::Node& node, void* field, const FieldType& type,
                                   const Value* known) {
  // The short text is tried first. The type reads it into the live field, and Capture takes the
  // fields from there; nothing known before is mixed in.
  if (node.IsScalar() && type.readText) {
    try {
      type.readText(field, node.Scalar());
    } catch (const std::invalid_argument& e) {
      throw Wrong(std::string("can't be read: ") + e.what());
    }
    return Capture::Of(field, type);
  }
  std::vector<FieldList::Field> fields = FieldList::Of(field, type);
  // YAML takes such a line for a map with one key. If that key isn't a field and its value is
  // plain, the line is put together again and read as text; being a scalar, it can't come here a
  // second time.
  if (node.IsMap() && node.size() == 1 && type.readText) {  // "- Blink: Eye shut" is a line, too
    const auto& part = *node.begin();
    bool named = std::any_of(fields.begin(), fields.end(),
                             [&](const auto& one) { return Means(part.first.Scalar(), one.name); });
    if (!named && part.second.IsScalar())
      return CompileRecord(YAML::Node(part.first.Scalar() + ": " + part.second.Scalar()), field, type, known);
  }
  YAML::Node authored = node;
  // reset makes this handle point to the new map; the author's node stays as it was.
  if (IsCall(fields) && node.IsScalar()) authored.reset(CallFromText(node.Scalar()));
  // For a record with the one field "m_Values", [1, 2] means the same as {values: [1, 2]}. A map
  // that doesn't name the field goes into it whole. Null is left out, so that it keeps meaning
  // that nothing was written.
  if (fields.size() == 1 && !node.IsNull()) {  // its only field may be written in its place
    bool named = node.IsMap() && std::any_of(node.begin(), node.end(), [&](const auto& part) {
                   return Means(part.first.Scalar(), fields[0].name);
                 });
    if (!named) {
      authored.reset(YAML::Node(YAML::NodeType::Map));  // assigning would change the text itself
      authored.force_insert(fields[0].name, node);
    }
  }
  // Asked after the short forms, which have become maps by now.
  if (!authored.IsMap() && !authored.IsNull()) throw Wrong("needs its fields, not " + Described(node));
  RecordCompiler record(*this, authored, known);
  type.fields(field, record);
  record.ReportUnknown("This");
  // Needs the compiled target, so it comes after the fields, and it may still change that target.
  if (IsCall(fields)) CheckCall(node, record.record);
  return std::move(record.record);
}

// "Open on Menu", "SetActive false on Door", "Say hello there on Ghost as Speaker"; without "on" it calls
// this object. The argument "value" stands for what the event carries.
YAML::Node FieldCompiler::CallFromText(const std::string& text) {
  // The last " on " counts, so an argument may hold one: "Say hello on stage on Ghost" says "hello
  // on stage" to Ghost. A class after " as " stays in the target for CompileReference.
  size_t on = text.rfind(" on ");
  std::string call = text.substr(0, on), target = on == std::string::npos ? "." : text.substr(on + 4);
  size_t space = call.find(' ');
  YAML::Node fields(YAML::NodeType::Map);
  // These are written as an author would write the fields, and go through RecordCompiler like the
  // long form. They have no place in the text, so their faults are told by the field around them.
  fields["m_Target"] = target;
  fields["m_Operation"] = call.substr(0, space);
  if (space == std::string::npos) return fields;
  std::string argument = Trim(call.substr(space));
  double number;
  // A flag travels as a number, 1 or 0. The words and numbers are tried before text, so the text
  // "true" can't be passed in the short form.
  bool flag = argument == "true" || argument == "false";
  if (argument == "value") {
    fields["m_Argument"] = "EventValue";
  } else if (flag || ParseFloat(argument, number)) {
    fields["m_Argument"] = "Number";
    fields["m_Number"] = flag ? (argument == "true" ? "1" : "0") : argument;
  } else {
    fields["m_Argument"] = "Text";
    fields["m_Text"] = argument;
  }
  return fields;
}

// A call to an object is a call to the first of its components that has the operation.
void FieldCompiler::CheckCall(const YAML::Node& node, Value& call) {
  auto target = std::find_if(call.fields.begin(), call.fields.end(),
                             [](const auto& field) { return field.first == "m_Target"; });
  const Value* operation = call.Field("m_Operation");
  // No check without a tree, as within assets, or when the target is none or an asset, or when
  // there is no operation.
  if (!names_ || !operation || target == call.fields.end() || target->second.code != ValueCode::kThing)
    return;
  // The thing may be an object or one of its components; Owner gives the object for both.
  const ObjectDraft& object = *names_->Owner(static_cast<int>(target->second.integer));
  bool whole = target->second.integer == object.thing;
  OperationList known;
  if (whole) {
    // The object's own operations come first: "SetActive false on Door" stays with the object.
    // Otherwise the target moves to the first component that has the operation.
    if (HasOperation(Probes::Of(nullptr), operation->text)) return;
    Probes::Of(nullptr).Fields(known);
  }
  for (const ComponentDraft& component : object.components) {
    // A target with a class is bound to that one component; the others aren't asked.
    if (!whole && component.thing != target->second.integer) continue;
    if (HasOperation(Probes::Of(component.type), operation->text)) {
      target->second.integer = component.thing;
      return;
    }
    Probes::Of(component.type).Fields(known);
  }
  Problem(node,
          object.name + " has no operation " + operation->text + "." + Suggest(operation->text, known.names));
}

// --- References

Value FieldCompiler::CompileReference(const YAML::Node& node, void* field, const FieldType& type) {
  // Null is a reference to nothing and replaces what was known.
  if (node.IsNull()) return {};
  if (node.IsMap()) return CompileOwnAsset(node, field, type);
  if (!node.IsScalar()) throw Wrong("needs one reference, not " + Described(node));
  std::string path = node.Scalar(), wanted;
  // "Door as AudioSource 2" is the path "Door" with "AudioSource 2" wanted.
  if (size_t as = path.rfind(" as "); as != std::string::npos) {
    wanted = path.substr(as + 4);
    path.resize(as);
  }
  // Files go before objects. A text with a file's ending is never searched for in the tree, so a
  // mistyped file isn't reported as a missing object.
  if (const Source* file = catalog_.Find(path, source_)) return ReferToFile(*file, wanted, field, type);
  if (Catalog::LooksLikeFile(path)) throw Wrong("refers to a file that isn't there: " + path);
  if (!names_) throw Wrong("needs a file, not " + Described(node));
  return ReferToThing(path, wanted, field, type);
}

Value FieldCompiler::CompileOwnAsset(const YAML::Node& node, void* field, const FieldType& type) {
  Value value;
  value.code = ValueCode::kOwnAsset;
  // Two fields with the same alias thus share one asset. Places are only unique within one text,
  // so the table mustn't serve a second source.
  std::shared_ptr<OwnAsset>& asset = owns_[node.Mark().pos];  // an alias has the place of what it stands for
  if (!asset) {
    const YAML::Node name = std::as_const(node)["class"];
    // Without a class, the field's own one is made, if it can be.
    const Type* made = name ? Catalog::FindClass(name.Scalar(), source_) : Types::Find(*type.target);
    if (!made)
      throw Wrong(name ? "can't be made: " + Catalog::MissingClass(name.Scalar(), false)
                       : "needs a class, since it can be of several");
    if (!made->make || made->component) throw Wrong(std::string("can't be a ") + made->name);
    // Some classes need something made from a file and so can't be written within another text.
    if (dynamic_cast<Premade*>(&Probes::Of(made)))
      throw Wrong(std::string("needs a file: a ") + made->name + " can't be written in place");
    // A reference to an object inside the asset is then refused with "needs a file".
    const TreeNames* names = std::exchange(names_, nullptr);  // assets don't know the objects that use them
    asset = CompileAsset(*made, node, {});
    names_ = names;
  }
  value.own = asset;
  // assign decides whether the class fits, and puts a probe into the live field in place of the
  // real asset.
  if (!type.assign(field, &Probes::Of(asset->type)))
    throw Wrong(std::string("can't be a ") + asset->type->name);
  return value;
}

Value FieldCompiler::ReferToFile(const Source& target, const std::string& wanted, void* field,
                                 const FieldType& type) {
  const Type* wantedClass = wanted.empty() ? nullptr : ClassNamed(wanted);
  for (const Catalog::Face& face : catalog_.Faces(target)) {
    // The face with no class is a template's object, which "as" can't mean.
    if (wantedClass && (!face.type || !Probes::Is(face.type, *wantedClass))) continue;
    // Takes the first face that fits: a field for sprites gets a picture's sprite, one for
    // textures passes it by and gets the texture.
    if (!type.assign(field, &Probes::Of(face.type))) continue;
    // Content of the store may be referred to from anywhere, that of a bundle only from the same
    // bundle. This is asked only once a face fits, so holders of a guid, which ReferByGuid
    // handles, may point into other bundles.
    if (!target.bundle.empty() && target.bundle != source_.bundle)
      throw Wrong("refers to " + target.path + ", but the bundle " + target.bundle + " may not be open then");
    Value value;
    value.code = ValueCode::kAsset;
    value.guid = face.guid;
    // Recorded only for a component asked for with "as".
    if (wantedClass && face.type->component) value.text = face.type->name;
    return value;
  }
  if (std::optional<Value> byGuid = ReferByGuid(target, type)) return *byGuid;
  throw Wrong("can't refer to " + target.path + ", which is no " +
              (wanted.empty() ? ClassName(*type.target) : wanted));
}

// Some assets only hold the guid of another one, which is loaded when it is needed.
std::optional<Value> FieldCompiler::ReferByGuid(const Source& target, const FieldType& type) {
  const Type* holder = Types::Find(*type.target);
  // The field's own class must be one that can be made and isn't a component.
  if (!holder || !holder->make || holder->component) return std::nullopt;
  FieldList list;
  Probes::Of(holder).Fields(list);
  // A holder is known by its shape: one field, called m_Guid. Another field would end this way of
  // writing it.
  if (list.fields.size() != 1 || list.fields[0].name != "m_Guid") return std::nullopt;
  Value value;
  value.code = ValueCode::kOwnAsset;
  // Made new for each reference, so two fields that name the same file get two holders.
  value.own = std::make_shared<OwnAsset>(OwnAsset{holder, {}});
  value.own->fields.fields.emplace_back("m_Guid", Text(target.guid.ToText()));
  return value;
}

Value FieldCompiler::ReferToThing(const std::string& path, const std::string& wanted, void* field,
                                  const FieldType& type) {
  const ObjectDraft* object;
  try {
    // The search starts at the thing whose fields are compiled, so a path may be relative. A name
    // that fits several objects throws.
    object = names_->Find(thing_, path);
  } catch (const std::invalid_argument& e) {
    throw Wrong(std::string("isn't clear: ") + e.what());
  }
  if (!object)
    throw Wrong("refers to an object that isn't there: " + path + "." + Suggest(path, names_->Names()));
  Value value;
  value.code = ValueCode::kThing;
  value.integer = object->thing;
  // Without a class the object itself goes first, if the field can hold it; otherwise its first
  // component that fits is taken.
  if (wanted.empty() && type.assign(field, &Probes::Of(nullptr))) return value;
  NumberedName name(wanted);
  const Type* wantedClass = wanted.empty() ? nullptr : ClassNamed(name.name);
  for (const ComponentDraft& component : object->components) {
    // The number counts down at components of the class alone: for "AudioSource 2" the first one
    // leaves 1 and is passed, the second leaves 0 and is taken. With no number it starts at 1, so
    // the first is taken.
    if (wantedClass && (!Probes::Is(component.type, *wantedClass) || --name.number > 0)) continue;
    // The class asked for must still suit the field.
    if (!type.assign(field, &Probes::Of(component.type))) continue;
    value.integer = component.thing;
    return value;
  }
  throw Wrong("refers to " + path + ", which has no " + (wanted.empty() ? ClassName(*type.target) : wanted));
}

const Type* FieldCompiler::ClassNamed(const std::string& name) {
  const Type* found = Catalog::FindClass(name, source_);
  if (!found) throw Wrong("isn't clear: " + Catalog::MissingClass(name, true));
  return found;
}

// Text fields that hold guids may name the file.
Value FieldCompiler::GuidOfFile(const std::string& path) {
  // The guid is stored and not the path. For a picture it is the sprite's.
  if (const Source* file = catalog_.Find(path, source_)) return Text(file->guid.ToText());
  throw Wrong("refers to a file that isn't there: " + path);
}

}  // namespace author

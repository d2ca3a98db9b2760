/*
 * Keeps shader values by property id and carries them between the material's block and the typed
 * list that content reads and writes. Fields builds that list from the shader and lets the visitor
 * change it; OnLoaded then puts the values that differ from the defaults back into the block. The
 * entries of the list point to the shader's own properties, so the shader must be settled before
 * the list is built. Reading a number, vector or colour from a material falls back to the shader's
 * default.
 */
#include "engine/render/Material.h"

#include <algorithm>

#include "engine/core/Fields.h"
#include "engine/core/Log.h"

namespace engine {

// --- Values

PropertyValue& PropertyBlock::At(PropertyId id) {
  for (Entry& entry : values_)
    if (entry.id == id) return entry.value;
  // The reference is good only until the next new id, which may move the list in memory.
  return values_.emplace_back(Entry{id, {}}).value;
}

const PropertyValue* PropertyBlock::Find(PropertyId id) const {
  for (const Entry& entry : values_)
    if (entry.id == id) return &entry.value;
  return nullptr;
}

// Replaces the kind and the vector but leaves a texture or an array set earlier under this id, so
// readers have to go by kind.
void PropertyBlock::SetFloat(PropertyId id, float value) {
  PropertyValue& at = At(id);
  at.kind = PropertyValue::Kind::kFloat;
  at.vector = {value, 0, 0, 0};
}

void PropertyBlock::SetVector(PropertyId id, const Vector4& value) {
  PropertyValue& at = At(id);
  at.kind = PropertyValue::Kind::kVector;
  at.vector = value;
}

void PropertyBlock::SetMatrix(PropertyId id, const Matrix4& value) {
  std::vector<Vector4> columns;
  for (int i = 0; i < 16; i += 4)
    columns.push_back({value.m[i], value.m[i + 1], value.m[i + 2], value.m[i + 3]});
  SetVectors(id, std::move(columns));
  // SetVectors has just marked the value as a plain array; this kind tells Take that there are
  // exactly four columns to copy.
  At(id).kind = PropertyValue::Kind::kMatrix;
}

void PropertyBlock::SetTexture(PropertyId id, Ref<Texture> value) {
  PropertyValue& at = At(id);
  at.kind = PropertyValue::Kind::kTexture;
  at.texture = std::move(value);
}

void PropertyBlock::SetVectors(PropertyId id, std::vector<Vector4> values) {
  PropertyValue& at = At(id);
  at.kind = PropertyValue::Kind::kVectors;
  at.vectors = std::move(values);
}

Vector4 PropertyBlock::GetVector(PropertyId id) const {
  const PropertyValue* value = Find(id);
  return value ? value->vector : Vector4();
}

float PropertyBlock::GetFloat(PropertyId id) const { return GetVector(id).x; }

Color PropertyBlock::GetColor(PropertyId id) const {
  Vector4 v = GetVector(id);
  return {v.x, v.y, v.z, v.w};
}

Ref<Texture> PropertyBlock::GetTexture(PropertyId id) const {
  const PropertyValue* value = Find(id);
  return value ? value->texture : Ref<Texture>();
}

PropertyBlock& GlobalProperties() {
  static PropertyBlock& block = *new PropertyBlock;  // its textures may go later than static objects
  return block;
}

// --- From content

void StoredProperties::Take(const Shader* shader, const PropertyBlock& set) {
  // Cleared even without a shader, so that no entry goes on pointing to properties of an earlier
  // one.
  values.clear();
  if (!shader) return;
  for (const ShaderProperty& property : shader->Properties()) {
    Value& value = values.emplace_back(Value{&property});
    const PropertyValue* known = set.Find(property.id);
    // The same four numbers go into vector, number and color whatever the kind, and Fields picks
    // the one that fits: (0.5, 0, 0, 0) is the number 0.5.
    const Vector4& v = value.vector = known ? known->vector : property.value;
    value.number = v.x;
    value.color = {v.x, v.y, v.z, v.w};
    if (!known) continue;
    value.texture = known->texture;
    value.vectors = known->vectors;
    // Runs only for matrices, whose columns lie one after the other: column 2 fills m[8] to m[11].
    for (size_t i = 0; i < 4 && known->kind == PropertyValue::Kind::kMatrix; ++i)
      std::copy_n(&known->vectors[i].x, 4, &value.matrix.m[i * 4]);
  }
}

void StoredProperties::Fields(FieldVisitor& f) {
  using Kind = ShaderProperty::Kind;
  for (Value& value : values) {
    const char* name = PropertyName(value.property->id).c_str();
    switch (value.property->kind) {
      case Kind::kFloat:
        f(name, value.number);
        break;
      case Kind::kVector:
        f(name, value.vector);
        break;
      case Kind::kColor:
        f(name, value.color);
        break;
      case Kind::kMatrix:
        f(name, value.matrix);
        break;
      case Kind::kTexture:
        f(name, value.texture);
        break;
      case Kind::kVectors:
        f(name, value.vectors);
        break;
    }
  }
}

void Material::Fields(FieldVisitor& f) {
  // Both strings start as the present name, so a difference after the visit means that the visitor
  // gave another. A visitor that only reads leaves the shader alone.
  std::string before = m_Shader = shader_ ? shader_->Name() : "";
  f("m_Shader", m_Shader);
  if (m_Shader != before) {  // the visitor gave it
    shader_ = Shader::Find(m_Shader);
    // With no shader found, Take below yields an empty list, and the stored properties aren't
    // visited.
    if (!shader_) Log::Error("There is no shader \"" + m_Shader + "\".", this);
  }
  f("m_Keywords", m_Keywords);
  f("m_RenderQueue", m_RenderQueue);
  // Taken with the present values, so that a property which the visitor passes over keeps its own.
  m_Properties.Take(shader_.Get(), properties_);
  f("m_Properties", m_Properties);
}

// Only what content has set counts as set: a global value stands above the shader's default.
void Material::OnLoaded() {
  using Kind = ShaderProperty::Kind;
  for (StoredProperties::Value& value : m_Properties.values) {
    PropertyId id = value.property->id;
    const Vector4& v = value.property->value;
    switch (value.property->kind) {
      case Kind::kFloat:
        // A value equal to the default can't be told from one left out: with a default of 1, a
        // written 1 makes no entry and 0.5 makes one.
        if (value.number != v.x) properties_.SetFloat(id, value.number);
        break;
      case Kind::kVector:
        if (!(value.vector == v)) properties_.SetVector(id, value.vector);
        break;
      case Kind::kColor:
        if (!(value.color == Color(v.x, v.y, v.z, v.w))) properties_.SetColor(id, value.color);
        break;
      case Kind::kMatrix:
        // Compared with Matrix4() and not with the shader's value, because that is what Take
        // leaves in a matrix nobody has set.
        if (!(value.matrix == Matrix4())) properties_.SetMatrix(id, value.matrix);
        break;
      case Kind::kTexture:
        if (value.texture) properties_.SetTexture(id, value.texture);
        break;
      case Kind::kVectors:
        if (!value.vectors.empty()) properties_.SetVectors(id, value.vectors);
        break;
    }
  }
}

// --- Material

Ref<Material> Material::Copy() const {
  auto copy = MakeAsset<Material>(shader_);
  copy->SetName(Name());
  copy->CopyPropertiesFrom(*this);
  return copy;
}

// Leaves shader and name alone, which is why Copy hands over both itself.
void Material::CopyPropertiesFrom(const Material& other) {
  properties_ = other.properties_;
  m_Keywords = other.m_Keywords;
  m_RenderQueue = other.m_RenderQueue;
}

int Material::RenderQueue() const {
  if (m_RenderQueue >= 0) return m_RenderQueue;
  return shader_ ? shader_->DefaultQueue() : 2000;
}

bool Material::HasProperty(std::string_view name) const {
  return shader_ && shader_->HasProperty(PropertyOf(name));
}

Vector4 Material::GetVector(std::string_view name) const {
  PropertyId id = PropertyOf(name);
  // A value set here wins even when the shader has no such property.
  if (const PropertyValue* value = properties_.Find(id)) return value->vector;
  const ShaderProperty* property = shader_ ? shader_->FindProperty(id) : nullptr;
  return property ? property->value : Vector4();
}

float Material::GetFloat(std::string_view name) const { return GetVector(name).x; }

Color Material::GetColor(std::string_view name) const {
  Vector4 v = GetVector(name);
  return {v.x, v.y, v.z, v.w};
}

// Looks only at the material's own values; there is no default from the shader here.
Ref<Texture> Material::MainTexture() const { return properties_.GetTexture(PropertyOf("_MainTex")); }

void Material::SetTextureScale(std::string_view name, Vector2 scale) {
  PropertyId id = PropertyOf(std::string(name) + "_ST");
  // Scale lies in x and y, offset in z and w, and the other half is kept. Starting from nothing, a
  // scale of (2, 2) gives (2, 2, 0, 0), and an offset of (0.5, 0) after it gives (2, 2, 0.5, 0).
  Vector4 old = properties_.Find(id) ? properties_.GetVector(id) : Vector4(1, 1, 0, 0);
  properties_.SetVector(id, {scale.x, scale.y, old.z, old.w});
}

void Material::SetTextureOffset(std::string_view name, Vector2 offset) {
  PropertyId id = PropertyOf(std::string(name) + "_ST");
  Vector4 old = properties_.Find(id) ? properties_.GetVector(id) : Vector4(1, 1, 0, 0);
  properties_.SetVector(id, {old.x, old.y, offset.x, offset.y});
}

void Material::SetKeyword(const std::string& keyword, bool on) {
  // Erased first in both cases, so that a keyword is never listed twice through here; switching it
  // on again moves it to the end.
  std::erase(m_Keywords, keyword);
  if (on) m_Keywords.push_back(keyword);
}

}  // namespace engine

#pragma once
// A shader with values for its properties.
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Math.h"
#include "engine/render/Shader.h"
#include "engine/render/Texture.h"
#include "engine/scene/Asset.h"

namespace engine {

struct PropertyValue {
  enum class Kind : uint8_t { kNone, kFloat, kVector, kMatrix, kTexture, kVectors } kind = Kind::kNone;
  Vector4 vector;  // floats and integers in x; colours as r, g, b, a
  Ref<Texture> texture;
  std::vector<Vector4> vectors;  // arrays; a matrix as its four columns
};

// Named values that a draw adds to its material's. Setting a property that the shader lacks is harmless.
class PropertyBlock {
 public:
  void SetFloat(PropertyId id, float value);
  void SetVector(PropertyId id, const Vector4& value);
  void SetColor(PropertyId id, const Color& value) { SetVector(id, {value.r, value.g, value.b, value.a}); }
  void SetMatrix(PropertyId id, const Matrix4& value);
  void SetTexture(PropertyId id, Ref<Texture> value);
  void SetVectors(PropertyId id, std::vector<Vector4> values);
  void SetFloat(std::string_view name, float value) { SetFloat(PropertyOf(name), value); }
  void SetVector(std::string_view name, const Vector4& value) { SetVector(PropertyOf(name), value); }
  void SetColor(std::string_view name, const Color& value) { SetColor(PropertyOf(name), value); }
  void SetTexture(std::string_view name, Ref<Texture> value) {
    SetTexture(PropertyOf(name), std::move(value));
  }

  const PropertyValue* Find(PropertyId id) const;  // null when it was never set
  float GetFloat(PropertyId id) const;
  Vector4 GetVector(PropertyId id) const;
  Color GetColor(PropertyId id) const;
  Ref<Texture> GetTexture(PropertyId id) const;
  void Remove(PropertyId id) {
    std::erase_if(values_, [id](const Entry& entry) { return entry.id == id; });
  }
  void Clear() { values_.clear(); }
  bool Empty() const { return values_.empty(); }

  struct Entry {
    PropertyId id;
    PropertyValue value;
  };
  const std::vector<Entry>& Entries() const { return values_; }

 private:
  PropertyValue& At(PropertyId id);
  std::vector<Entry> values_;
};

// What content writes into a material: its shader's properties by name.
struct StoredProperties {
  struct Value {
    const ShaderProperty* property;
    float number = 0;
    Color color;
    Vector4 vector;
    Matrix4 matrix;
    Ref<Texture> texture;
    std::vector<Vector4> vectors;
  };
  std::vector<Value> values;
  void Take(const Shader* shader, const PropertyBlock& set);
  void Fields(FieldVisitor& f);
};

class Material : public Asset {
 public:
  Material() = default;
  explicit Material(Ref<Shader> shader) : shader_(std::move(shader)) {}
  explicit Material(std::string_view shaderName) : shader_(Shader::Find(shaderName)) {}
  Ref<Material> Copy() const;  // keeps the name
  void CopyPropertiesFrom(const Material& other);
  // In content: m_Shader: Mirel/Transparent Color, m_Properties: {_Color: [1, 1, 1, 1], _MainTex: Ghost.png}
  void Fields(FieldVisitor& f) override;
  void OnLoaded() override;

  const Ref<Shader>& GetShader() const { return shader_; }  // none: not drawn
  void SetShader(Ref<Shader> shader) { shader_ = std::move(shader); }
  int RenderQueue() const;                                   // the shader's own unless it was set
  void SetRenderQueue(int queue) { m_RenderQueue = queue; }  // -1: the shader's own

  // Of the material, else the shader's default.
  PropertyBlock& Properties() { return properties_; }
  const PropertyBlock& Properties() const { return properties_; }
  bool HasProperty(std::string_view name) const;
  void SetFloat(std::string_view name, float value) { properties_.SetFloat(name, value); }
  void SetVector(std::string_view name, const Vector4& value) { properties_.SetVector(name, value); }
  void SetColor(std::string_view name, const Color& value) { properties_.SetColor(name, value); }
  void SetTexture(std::string_view name, Ref<Texture> value) {
    properties_.SetTexture(name, std::move(value));
  }
  float GetFloat(std::string_view name) const;
  Vector4 GetVector(std::string_view name) const;
  Color GetColor(std::string_view name) const;
  Color MainColor() const { return GetColor("_Color"); }
  void SetMainColor(const Color& color) { SetColor("_Color", color); }
  Ref<Texture> MainTexture() const;
  void SetMainTexture(Ref<Texture> texture) { SetTexture("_MainTex", std::move(texture)); }
  void SetTextureScale(std::string_view name, Vector2 scale);  // "_MainTex_ST": scale and offset
  void SetTextureOffset(std::string_view name, Vector2 offset);

  void SetKeyword(const std::string& keyword, bool on);
  const std::vector<std::string>& Keywords() const { return m_Keywords; }

 private:
  Ref<Shader> shader_;
  PropertyBlock properties_;
  std::vector<std::string> m_Keywords;
  int m_RenderQueue = -1;
  std::string m_Shader;  // these two only while fields are visited
  StoredProperties m_Properties;
};

// Values that every shader sees when neither block nor material has them.
PropertyBlock& GlobalProperties();

}  // namespace engine

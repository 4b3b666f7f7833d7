/// Something that cameras can see.
#pragma once
#include "engine/graphics/material.h"
#include "engine/graphics/meshes/mesh.h"
#include "engine/scenes/component.h"

namespace Engine {

class OutlineRenderer;

class Renderer : public Component {
public:
  /// Its own from now on: what is set there shows on nothing else. Copied from the shared one at first use.
  Material& OwnMaterial();
  /// What it is painted with now; may be shared with others.
  Material& GetMaterial() const;
  void SetMaterial(Material& material);

  /// Laid over those of the material, for this renderer alone.
  void SetValues(const ParameterValues& newValues);
  const ParameterValues& Values() const { return values; }

  bool IsVisible() const { return visible; }
  void SetVisible(bool on) { visible = on, Changed(); }
  bool CastsShadow() const { return castsShadow; }
  void SetCastsShadow(bool on) { castsShadow = on, Changed(); }
  bool ReceivesShadow() const { return receivesShadow; }
  void SetReceivesShadow(bool on) { receivesShadow = on, Changed(); }

  /// Set by the one who draws it.
  const OutlineRenderer* Outline() const { return outline.Get(); }
  void SetOutline(const OutlineRenderer* by);

  /// Around all it shows, in the world; known for inactive ones and templates too.
  virtual Bounds WorldBounds() const = 0;

protected:
  /// Something that decides how it looks is different now.
  virtual void Changed() {}

  Ref<Material> material;  // none: painted as everything solid is
  bool visible = true;
  bool castsShadow = true;
  bool receivesShadow = true;
  FIELDS(Renderer, material, visible, castsShadow, receivesShadow)

private:
  struct Copy {
    Ref<Material> of, own;
  };
  std::vector<Copy> copies;  // kept while it lives: somebody may put one back later
  ParameterValues values;
  Ref<const OutlineRenderer> outline;
};

/// Shows a mesh.
class MeshRenderer : public Renderer {
public:
  ~MeshRenderer() override;
  Mesh* GetMesh() const { return mesh.Get(); }
  void SetMesh(Mesh* newMesh) { mesh = newMesh, batched = {}, Changed(); }
  /// Shows a mesh of its own.
  void SetMesh(MeshData data);

  Bounds WorldBounds() const override;
  void OnEnable() override;
  void OnDisable() override;

  /// Its stretch of a mesh that many share, with all of them at their places.
  struct Batched {
    Ref<Mesh> mesh;
    uint32_t firstIndex = 0, indexCount = 0;
    uint32_t moveNumber = 0;  // of its object at that time
  };
  void JoinBatch(Batched newBatch) { batched = std::move(newBatch), Changed(); }

protected:
  void Changed() override;

private:
  friend class MeshPainter;

  Ref<Mesh> mesh;
  FIELDS(MeshRenderer, mesh)

  Batched batched;
  int place = -1;  // among all that are drawn
};

}  // namespace Engine

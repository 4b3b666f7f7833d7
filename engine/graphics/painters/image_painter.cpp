/*
 * Draws one textured rectangle with the material's image program, over what is there and without
 * regard to depth.
 */
#include "engine/graphics/painters/image_painter.h"

#include "engine/graphics/gl.h"

namespace Engine {

void DrawImage(const Material& material, const Texture& picture, const Mat4& toClip, const Rect& box,
               const Rect& region, Color tint) {
  static const Parameter image("_MainTex");
  const Shader& shader = material.GetShader();
  material.Use(Geometry::Image, Pass::Color);
  // A shader without a parameter of this name draws without the picture.
  if (const ShaderParameter* slot = shader.FindParameter(image)) Gpu::BindTexture(slot->textureSlot, picture.Number());
  const auto& places = shader.For(Geometry::Image, Pass::Color).image;
  glUniformMatrix4fv(places[0], 1, GL_FALSE, &toClip[0][0]);
  glUniform4f(places[1], box.min.x, box.min.y, box.size.x, box.size.y);
  glUniform4f(places[2], region.min.x, region.min.y, region.size.x, region.size.y);
  glUniform4f(places[3], tint.r, tint.g, tint.b, tint.a);
  Gpu::SetBlend(shader.blend);
  Gpu::SetDepth(false, false);
  Gpu::SetFaces(Faces::Both);
  // No corners are passed in: the shader has to make the four from their numbers, and the strip
  // joins them to two triangles.
  Gpu::DrawWithoutVertices(GL_TRIANGLE_STRIP, 4);
}

}  // namespace Engine

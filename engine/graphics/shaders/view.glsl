R"glsl(
layout(std140) uniform View {
  mat4 toClip, toShadow;
  vec4 eye;          // place; w: 1 looks into the distance, 0 has parallel sides
  vec4 sun;          // toward it; w: strength
  vec4 sunColor, skyColor, groundColor;
  vec4 fogColor;     // w: how thick it gets
  vec4 fogRange;     // begin, 1 / length, bottom and top of the height gradient
  vec4 pixel;        // size of one in the picture; width of outlines
  vec4 time;         // game, player's
  vec4 rightward, upward;  // of the camera
};
)glsl"

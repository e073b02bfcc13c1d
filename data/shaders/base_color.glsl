//! name Sprite/BaseColor
//! color _BaseColor 1 1 1 1
vec4 Paint(vec4 picture) { return picture * tint * vec4(_BaseColor.rgb, 1.0) * _BaseColor.a; }

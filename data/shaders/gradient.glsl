//! name Custom/SpriteGradient
//! color _TopColor 1 1 1 1
//! color _BottomColor 1 1 1 1

vec4 Paint(vec4 picture) {
    vec4 color = mix(_BottomColor, _TopColor, share.y);
    return picture * tint * vec4(color.rgb * color.a, color.a);
}

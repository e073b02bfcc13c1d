//! name Sprite/SkyTint
//! texture _ColorTintTex
// In the colours that a sky has just above its horizon, a little lighter.
vec4 Paint(vec4 picture) {
    vec3 sky = _ColorTintTex(vec2(share.x, 0.27 + 0.1 * share.y)).rgb;
    return picture * tint * vec4(min(sky * 1.35, 1.0), 1.0);
}

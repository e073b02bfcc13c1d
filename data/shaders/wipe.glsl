//! name Sprite/Wipe
//! texture _NextTex
//! texture _MaskTex
//! number _ThreshHold 1
//! color _MaskOffset 0 0 0 0
//! color _CutOffRange -0.8 0.8 0 0
//! color _ScrollSpeed 0.1 0.1 0 0
// The next picture spreads like mist from the height that the offset names, while the threshold falls from 1 to -1.
vec4 Paint(vec4 picture) {
    float mist = _MaskTex(0.1 + 0.8 * share + _ScrollSpeed.xy * _ThreshHold).r;
    float away = abs(2.0 * share.y - 1.0 + _MaskOffset.y) / 1.5;
    float level = mix(_CutOffRange.y, _CutOffRange.x, clamp(0.65 * away + 0.35 * mist, 0.0, 1.0));
    return mix(_NextTex(share), picture, smoothstep(level - 0.2, level + 0.2, _ThreshHold)) * tint;
}

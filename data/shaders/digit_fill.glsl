//! name Sprite/DigitFill
//! number _FillAmount 0
//! color _FillColorBottom 1 1 1 1
//! color _FillColorMiddle 1 1 1 1
//! color _FillColorTop 1 1 1 1
//! color _UnfilledColorBottom 1 0.957 0.875 1
//! color _UnfilledColorMiddle 1 0.957 0.875 1
//! color _UnfilledColorTop 1 0.957 0.875 1
//! number _GradientOffset 0
//! number _GradientScale 0.5

vec3 Band(vec3 low, vec3 middle, vec3 high, float at) {
    return at < 0.5 ? mix(low, middle, at * 2.0) : mix(middle, high, at * 2.0 - 1.0);
}

// A digit fills from below; its picture is clear for a twelfth at both ends. At a scale of 0.5 it shows its three
// colours once, and the offset lets them run through it, up and down.
vec4 Paint(vec4 picture) {
    float height = clamp((share.y - 0.083) / 0.834, 0.001, 0.999);
    float running = 1.0 - abs(2.0 * fract(height * _GradientScale + _GradientOffset) - 1.0);
    vec3 color = height < _FillAmount ? Band(_FillColorBottom.rgb, _FillColorMiddle.rgb, _FillColorTop.rgb, running)
                                      : Band(_UnfilledColorBottom.rgb, _UnfilledColorMiddle.rgb, _UnfilledColorTop.rgb, height);
    return picture * tint * vec4(color, 1.0);
}

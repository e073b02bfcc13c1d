//! name Sprite/Rim
//! color _RimColor 1 1 1 1
//! number _Wash 0
//! number _PaddingPixel 0
//! number _TextureSizeX 1
//! number _TextureSizeY 1

float PaperAt(vec2 pixels) {
    vec2 ofSheet = vec2(dFdx(part.x) / dFdx(share.x), dFdy(part.y) / dFdy(share.y));  // the picture is a piece of it
    return smoothstep(0.55, 0.95, texture(sheet, part + pixels / vec2(_TextureSizeX, _TextureSizeY) * ofSheet).a);
}

// Of a copy that lies over a lamp: a rim where the lamp's glow meets its paper, and a wash of that colour on the paper.
// With a padding the rim goes on so many pixels into the paper; InnerSpriteOutline tells how large the picture is.
vec4 Paint(vec4 picture) {
    float paper = smoothstep(0.55, 0.95, picture.a);
    float shown = mix(smoothstep(0.07, 0.11, picture.a), _Wash, paper);
    if (_PaddingPixel > 0.0) {
        float p = _PaddingPixel;
        float within = min(min(PaperAt(vec2(p, 0.0)), PaperAt(vec2(-p, 0.0))), min(PaperAt(vec2(0.0, p)), PaperAt(vec2(0.0, -p))));
        shown = max(shown, paper * (1.0 - within));
    }
    return tint * vec4(_RimColor.rgb, 1.0) * shown * _RimColor.a;
}

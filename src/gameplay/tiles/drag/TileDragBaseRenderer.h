// Draws the body of a tile that is followed with the finger, and tells its tile where the path runs. A kind builds the
// mesh; ends, held part and wipe are the shader's (data/shaders/ribbon.glsl), which learns of them from here.
// Setting a property shows at once; setting it to what it is costs nothing.
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "gameplay/Room.h"

namespace gameplay {

// A path that has a form. Of a renderer without one, a plain rectangle can be touched.
class IShapeProvider {
public:
    struct Shape {
        Vector2 position;
        float width = 0;
    };
    virtual ~IShapeProvider() = default;
    virtual Shape GetShapeAt(float normalizedHeight) const = 0;
};

class TileDragBaseRenderer : public MeshRenderer {
public:
    static constexpr float NoWipe = 2;  // below the screen

    float NoteWidth() const { return _noteWidth; }
    void SetNoteWidth(float width);
    float Height() const { return _height; }  // the length of the path
    void SetHeight(float height) { SetProperty(_height, height); }
    float HoldHeight() const { return _holdHeight; }  // of what has been played
    void SetHoldHeight(float height) { SetProperty(_holdHeight, height); }
    void SetMainTexture(const Asset<Texture>& picture) { SetProperty(_mainTexture, picture); }
    void SetHoldTexture(const Asset<Texture>& picture) { SetProperty(_holdTexture, picture); }
    void SetMainAlpha(float alpha) { SetProperty(_mainAlpha, alpha); }
    void SetHoldAlpha(float alpha) { SetProperty(_holdAlpha, alpha); }
    void SetMainColor(Color tint) { SetProperty(_mainColor, tint); }
    void SetHoldColor(Color tint) { SetProperty(_holdColor, tint); }
    // A height on the screen, 1.3 at its lower edge and -1.3 at the upper one. Dissolving kinds show nothing below it.
    float WipeYPos() const { return _wipeYPos; }
    void SetWipeYPos(float height) { SetProperty(_wipeYPos, height); }

    virtual Vector2 GetPositionAtHeight(float normalizedHeight) const = 0;
    virtual void UpdateMesh() = 0;
    virtual void UpdateMaterial();
    void GenerateShrinkingMesh(float newHeight);  // only so much of its upper end

    void OnCreate() override;
    void OnEnable() override { SetLayer(); }
    static void Describe(TypeBuilder<TileDragBaseRenderer>& t);

protected:
    template <class T>
    void SetProperty(T& field, const T& value) {
        if (field == value) return;
        field = value;
        if (mesh) OnPropertyChanged();
    }
    virtual void OnPropertyChanged() { UpdateMaterial(); }
    // Into an empty mesh.
    virtual void GenerateMeshInternal(Mesh& into, float width, float visibleHeight) const = 0;
    void UpdateDissolveMaterial();

    float _height = 0;

private:
    void SetLayer();

    float _noteWidth = 2.4f;
    Asset<Texture> _mainTexture, _holdTexture;
    float _mainAlpha = 1, _holdAlpha = 1;
    Color _mainColor = Color::White, _holdColor = Color::White;
    float _holdHeight = 0;
    float _wipeYPos = 0;
    int _layerOrder = 0;
    bool _hasStroke = true;
    float _strokeWidth = 0.15f;
    Asset<Material> _strokeMaterial;
    Ref<MeshRenderer> strokeMeshRenderer;
};

}  // namespace gameplay

// A ribbon along a line that climbs from lane to lane, equally wide at every height. The upper and lower border of its
// picture keep their form, and what lies between them is stretched along the line.
//
//     strip.points = {{0, 0}, {0, 4.8f}, {2, 9.6f}};
//     strip.Build(*mesh, 2, 9.6f);                   // without the part that has been played
#pragma once
#include "engine/draw/Mesh.h"
#include "engine/draw/Sprite.h"
#include "gameplay/Room.h"

namespace gameplay {

class LineMesh {
public:
    std::vector<Vector2> points;  // the line's middle, from below
    float width = 10;
    Asset<Sprite> sprite;
    std::vector<Color> pointColors;  // tints of the rows, from below; white without any
    bool repeat = false;             // them, instead of going on with the last one

    std::vector<Vector2> meshPoints;  // the middle of each row of corners that was built

    // Only the part between two heights. Nothing is seen of a line with less than two points.
    void Build(Mesh& mesh, float fromY, float toY);
    float XAt(float y) const;  // beyond an end that of the end
    Color GetColorByIndex(int index) const;

    static void Describe(TypeBuilder<LineMesh>& t);

private:
    void LayRows(float fromY, float toY, std::initializer_list<float> more);
};

}  // namespace gameplay

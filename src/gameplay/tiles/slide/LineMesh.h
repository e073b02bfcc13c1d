// A ribbon along a line that climbs from lane to lane, equally wide at every height. It is built in one of two ways:
// between two heights, where the borders of its sprite keep their form and the rest is stretched along the line; or
// from its first point up to `limitY`, where the fields below say how the picture lies.
//
//     strip.points = {{0, 0}, {0, 4.8f}, {2, 9.6f}};
//     strip.BuildBetween(2, 9.6f);                   // without the part that has been played
#pragma once
#include "engine/draw/Sprite.h"
#include "gameplay/tiles/slide/SimpleMeshBuilder.h"

namespace gameplay {

class LineMesh : public SimpleMeshBuilder {
public:
    std::vector<Vector2> points;  // the line's middle, from below
    float width = 10;
    float scaleWidth = 1;
    Asset<Sprite> sprite;
    std::vector<Color> pointColors;  // tints of the rows, from below; white without any
    bool repeat = false;             // them, instead of going on with the last one
    float alpha = 1;                 // in place of theirs

    float limitY = 0;                       // where it is cut; 0: nowhere
    float offsetY = 0;                      // the height of the end zone below the cut, which shows the picture's top
    float uvOffsetY = 0;                    // how far up the picture the inner rows are
    float limitTopY = 0, limitBottomY = 0;  // by which the limited line's ends are pulled in

    // What the last build has made.
    std::vector<Vector2> meshPoints;  // the middle of each row of corners
    std::vector<Vector2> limitedPoints;
    Vector2 endPosition;

    // Nothing is seen of a line with less than two points.
    void BuildBetween(float fromY, float toY);
    void Build();   // with the end zone; a single point leaves the mesh as it was
    void Build2();  // without it, for a ribbon that is shown in full
    void CalcLimitedPoints();
    void SetAlpha(float newAlpha);  // at once
    float XAt(float y) const;       // beyond an end that of the end
    Color GetColorByIndex(int index) const;
    static std::array<Vector2, 4> GetRectVertices(Vector2 p1, Vector2 p2, float w);

    static void Describe(TypeBuilder<LineMesh>& t);

private:
    void LayRows(float fromY, float toY, std::initializer_list<float> more);
    void BuildToLimit(bool isFull);
    void AddEndZone(int last);
    void AddVertex(Vector2 middle, Color color, float v);
    void UpdateVertex(std::size_t right, Vector2 middle, Color color, float v);
    void JoinRows();
};

}  // namespace gameplay

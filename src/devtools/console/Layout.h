// Builds small developer screens out of the ordinary widgets, in the order in which the code reads:
//
//     Layout::Into window(parent);
//     Layout::Horizontal row;
//     Layout::SetColor red(Color::Red);
//     Layout::Text("Lost");
//
// A scope opens something when it is made and closes it when it is disposed of, at the latest where its block ends.
// What is made stays until somebody destroys it. Sizes suit a canvas 411 wide.
#pragma once
#include "devtools/Room.h"
#include "engine/base/Static.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace devtools::Framework {

struct LayoutOptions {
    float width = -1, height = -1;  // below 0: what suits the content
    bool expandWidth = false, expandHeight = false;
};

struct LayoutStyle {
    Color background = Color::Clear;
    float padding = 0, spacing = 2;
};

class Layout {
public:
    class Scope {
    public:
        Scope(const Scope&) = delete;
        Scope& operator=(const Scope&) = delete;
        ~Scope() { Dispose(); }
        void Dispose();  // a second time does nothing

    protected:
        explicit Scope(std::function<void()> close) : close(std::move(close)) {}

    private:
        std::function<void()> close;
    };

    // What is made meanwhile goes into this object.
    struct Into : Scope {
        explicit Into(const Ref<SceneObject>& parent);
        Ref<SceneObject> object;
    };
    struct Horizontal : Into {
        explicit Horizontal(const LayoutOptions& options = {}) : Horizontal({}, options) {}
        Horizontal(const LayoutStyle& style, const LayoutOptions& options);
    };
    struct Vertical : Into {
        explicit Vertical(const LayoutOptions& options = {}) : Vertical({}, options) {}
        Vertical(const LayoutStyle& style, const LayoutOptions& options);
    };
    // A column at a place of its own, counted from its parent's upper left corner.
    struct Area : Into {
        explicit Area(const Rect& rect);
    };
    struct Scroll : Into {
        using Into::Into;
    };
    // `position` is how far the content has been moved up. It is read and written for as long as the view exists.
    static Scroll ScrollView(Vector2& position, const LayoutStyle& style = {},
                             const LayoutOptions& options = {.expandHeight = true});
    struct SetColor : Scope {
        explicit SetColor(Color color);
    };
    struct GUIEnabled : Scope {
        explicit GUIEnabled(bool enabled);
    };
    struct AlignToCenter : Scope {
        AlignToCenter();
    };

    static Ref<Label> Text(const std::string& text, const LayoutOptions& options = {});
    // A lit one stands for a toggle that is on.
    static Ref<Button> Key(const std::string& text, Handler<void()> press, const LayoutOptions& options = {},
                           bool isLit = false);
    static void Light(const Ref<Button>& key, bool isLit);
    static Ref<SceneObject> Copy(const std::string& path, const LayoutOptions& options);  // of a template
    static void Space(float size);
    static void FlexibleSpace();

private:
    static Ref<SceneObject> Add(const char* name, const LayoutOptions& options);

    static inline Static<Ref<SceneObject>> parent;
    static inline Static<Color> color{Color::White};
    static inline Static<bool> isEnabled{true};
};

}  // namespace devtools::Framework

// What is known of one player, for the model that chooses the buttons of his result screen: whether he likes the fan
// page, his seconds in the game, and how often each of 72 events has happened. Its JSON is both the saved file and the
// body of the request, so the members' order is fixed.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "analytics/Room.h"

namespace analytics {

class VAKTModel {
public:
    VAKTModel();
    // Members that the text lacks are 0; none for what is no JSON object.
    static std::optional<VAKTModel> FromJson(std::string_view text);
    std::string ToJson() const;

    // By its name without "count_"; or none.
    int* Field(std::string_view key);

private:
    std::vector<int> values;
};

// What the model answers. What the answer lacks stays empty.
struct VAKTServerData {
    struct Dim {
        std::string size;
        static void Describe(TypeBuilder<Dim>& t);
    };
    struct TensorShape {
        std::vector<Dim> dim;
        static void Describe(TypeBuilder<TensorShape>& t);
    };
    struct Output {
        std::string dtype;
        std::vector<float> floatVal;  // a score for each option
        TensorShape tensorShape;
        static void Describe(TypeBuilder<Output>& t);
    };
    struct Outputs {
        Output output;
        static void Describe(TypeBuilder<Outputs>& t);
    };
    struct ModelSpec {
        std::string version, name, signatureName;
        static void Describe(TypeBuilder<ModelSpec>& t);
    };

    Outputs outputs;
    ModelSpec modelSpec;
    static void Describe(TypeBuilder<VAKTServerData>& t);
};

}  // namespace analytics

#pragma once

namespace engine::detail {

void RunPosts();
void DropPosts();

}  // namespace engine::detail
